#include "source/Features/Missions/Stage/GenericProvider.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(GenericProvider, Engine::Component, _queueDelay);
DESCRIBE(IdleMissionPropProvider, GenericProvider);

void GenericProvider::HandleCreation() {
  for (Engine::SceneObject* object : Owner().Children()) _available.emplace_back(object);
}

GenericProvider::Loan GenericProvider::Request() {
  const double now = Engine::Time::UnscaledNow();
  if (_available.empty() || now < _nextTime) return nullptr;
  _nextTime = now + _queueDelay;
  const auto chosen = _available.begin() + Engine::Random::Range(0, int32_t(_available.size()));
  const Engine::Ref<Engine::SceneObject> object = *chosen;
  _available.erase(chosen);
  return {new Engine::Ref(object), [provider = Engine::Ref(this)](Engine::Ref<Engine::SceneObject>* lent) {
            const std::unique_ptr<Engine::Ref<Engine::SceneObject>> returned(lent);
            if (provider && *returned) provider->TakeBack(*returned);
          }};
}

void GenericProvider::TakeBack(const Engine::Ref<Engine::SceneObject>& object) {
  ReturnObject(*object);
  _available.push_back(object);
}

void IdleMissionPropProvider::ReturnObject(Engine::SceneObject& prop) {
  prop.SetParent(&Owner(), false);
  prop.SetLocalPosition({});
  prop.SetLocalScale({1, 1, 1});
}

}  // namespace Quib
