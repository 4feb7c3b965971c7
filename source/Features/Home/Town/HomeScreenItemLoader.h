#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Home/HomeScreenAssetPreloader.h"

namespace Quib {

// Places the model of a house below the house as soon as it is loaded. The house takes over the model's collider for
// taps.
class HomeScreenItemLoader : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleLateFrame() override;

 protected:
  // The base class destroys this component, which isn't needed any more.
  virtual void AfterModelLoaded(Engine::SceneObject& newObject);
  void WaitForModel() { _isWaitingForAsset = true; }
  void RemoveGhost();  // the child named "Ghost", a placeholder for the model

  EHomeScreenItemType _itemType = EHomeScreenItemType::Alliance;
  Engine::Ref<HomeScreenAssetPreloader> _assetPreloader;

 private:
  void Place(Engine::SceneObject& model);
  void TakeOverCollider(const Engine::SceneObject& model);

  bool _isWaitingForAsset = false;
  // Seconds since the last check. Starts high, so that the first frame checks: the model is usually loaded by then.
  float _timeToCheckForAsset = 1;
  DESCRIBED(HomeScreenItemLoader)
};

// Can also replace the model later, since events bring their own.
class OverridableHomeScreenItemLoader : public HomeScreenItemLoader {
 public:
  void OverrideCurrentObject(const std::string& objectPath);  // empty: the usual model

 protected:
  void AfterModelLoaded(Engine::SceneObject& newObject) override;

 private:
  Engine::Ref<Engine::SceneObject> _currentObject;
  DESCRIBED(OverridableHomeScreenItemLoader)
};

}  // namespace Quib
