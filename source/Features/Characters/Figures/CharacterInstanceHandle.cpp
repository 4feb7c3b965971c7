#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"

namespace Quib {

CharacterInstanceHandle::CharacterInstanceHandle(std::string characterId) : _id(std::move(characterId)) {}
CharacterInstanceHandle::~CharacterInstanceHandle() { Free(); }

std::string CharacterInstanceHandle::Id() const { return _id; }
Engine::Ref<Engine::SceneObject> CharacterInstanceHandle::Instance() const { return _instance; }
Engine::Ref<Engine::Animator> CharacterInstanceHandle::Animator() const {
  return _instance ? _instance->Find<Engine::Animator>() : nullptr;
}

void CharacterInstanceHandle::SetInstance(Engine::SceneObject& instance, const AssetHandleRef& itsTemplate) {
  _instance = instance;
  AssetBundleLoadFacade::AssetLoader().RegisterInstance(itsTemplate, _instance);
}
void CharacterInstanceHandle::AddAssetHandle(AssetHandleRef handle) {
  if (handle) _assetHandles.push_back(std::move(handle));
}
void CharacterInstanceHandle::AddInstanceHandle(std::shared_ptr<IInstanceHandle<Engine::SceneObject>> handle) {
  if (handle) _instanceHandles.push_back(std::move(handle));
}

void CharacterInstanceHandle::Free() {
  if (_id.empty()) return;
  _id.clear();  // first, because the following calls may lead to Free again
  for (const auto& handle : std::exchange(_instanceHandles, {})) handle->Free();
  if (const auto instance = std::exchange(_instance, {}); instance.WasSet()) {
    if (instance) instance->SetActive(false);
    AssetBundleLoadFacade::AssetLoader().FreeInstance(instance);
    Engine::Destroy(instance);
  }
  for (const auto& handle : std::exchange(_assetHandles, {})) handle->Unload();
  _voice = nullptr;
}

}  // namespace Quib
