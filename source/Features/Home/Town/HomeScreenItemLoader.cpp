#include "source/Features/Home/Town/HomeScreenItemLoader.h"

#include "engine/physics/Physics.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenItemLoader, Engine::Component, _itemType);
DESCRIBE(OverridableHomeScreenItemLoader, HomeScreenItemLoader);

void HomeScreenItemLoader::HandleSceneStart() {
  _assetPreloader = The<HomeScreenAssetPreloader>();
  WaitForModel();
}

void HomeScreenItemLoader::HandleLateFrame() {
  if (!_isWaitingForAsset) return;
  _timeToCheckForAsset += Engine::Time::Delta();
  if (_timeToCheckForAsset < 0.2f) return;
  _timeToCheckForAsset = 0;
  const AssetHandleRef handle = _assetPreloader->GetAssetForHomeScreenItem(_itemType);
  if (!handle) return;
  _isWaitingForAsset = false;
  Place(Engine::Copy(handle->Asset().As<Engine::SceneObject>(), &Owner()));
}

void HomeScreenItemLoader::Place(Engine::SceneObject& model) {
  TakeOverCollider(model);
  if (const auto slot = Owner().Find<BaseHomeScreenSlot>()) slot->OnModelInstantiated(model);
  AfterModelLoaded(model);
}

void HomeScreenItemLoader::TakeOverCollider(const Engine::SceneObject& model) {
  const auto shape = model.FindBelow<Engine::BoxCollider>(true);
  if (!shape) return;
  auto& own = Owner().Require<Engine::BoxCollider>();
  own.Center = shape->Center;
  own.Size = shape->Size;
  Engine::Destroy(shape);
}

void HomeScreenItemLoader::RemoveGhost() {
  if (const auto ghost = Owner().Child("Ghost")) Engine::Destroy(ghost);
}

void HomeScreenItemLoader::AfterModelLoaded(Engine::SceneObject&) {
  RemoveGhost();
  Engine::Destroy(this);
}

void OverridableHomeScreenItemLoader::AfterModelLoaded(Engine::SceneObject& newObject) {
  RemoveGhost();
  if (_currentObject) Engine::Destroy(_currentObject);
  _currentObject = &newObject;
}

void OverridableHomeScreenItemLoader::OverrideCurrentObject(const std::string& objectPath) {
  if (objectPath.empty()) {
    if (_assetPreloader->IsDefaultObject(_itemType)) return;
    _assetPreloader->ResetPathForHomeScreenItem(_itemType);
  } else {
    if (_assetPreloader->GetPathForHomeScreenItem(_itemType) == objectPath) return;
    _assetPreloader->SetPathForHomeScreenItem(_itemType, objectPath);
  }
  WaitForModel();
}

}  // namespace Quib
