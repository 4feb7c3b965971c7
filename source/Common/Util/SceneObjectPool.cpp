#include "source/Common/Util/SceneObjectPool.h"

#include <string>
#include <unordered_map>

#include "engine/core/Frame.h"
#include "source/Common/Util/ObjectPool.h"

namespace Quib {

using Instance = SceneObjectPool::Instance;

static std::unordered_map<std::string, ObjectPool<Instance>> _objectPool;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] { _objectPool.clear(); });

Instance SceneObjectPool::GetObjectFromPool(const Instance& objectTemplate, bool setActive, bool deactivateOnRecycle) {
  if (!objectTemplate) return {};
  const ObjectPool<Instance>::Generator copy = [objectTemplate] { return Instance(Engine::Copy(objectTemplate)); };
  auto pool = _objectPool.find(objectTemplate->Name);
  if (pool == _objectPool.end()) {
    ObjectPool<Instance>::Action switchOff;
    if (deactivateOnRecycle) switchOff = [](const Instance& instance) { instance->SetActive(false); };
    pool = _objectPool.try_emplace(objectTemplate->Name, copy, nullptr, switchOff, 1).first;
  }
  Instance instance;
  while (!instance) instance = pool->second.FetchInstance(copy);  // some were destroyed with their scenes
  if (setActive) instance->SetActive(true);
  return instance;
}

void SceneObjectPool::Recycle(const Instance& instance) {
  auto pool = _objectPool.find(instance->Name);
  if (pool == _objectPool.end()) {
    throw Engine::KeyNotFoundError(
        "ObjectPool not found for object with name " + instance->Name +
            "! The pool may already be cleared! Check for the lifecycle of the object before "
            "clearing the pool.",
        instance->Name);
  }
  pool->second.RecycleInstance(instance);
}

void SceneObjectPool::ClearAllPools() { _objectPool.clear(); }

}  // namespace Quib
