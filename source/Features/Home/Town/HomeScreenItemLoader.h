#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Home/HomeScreenAssetPreloader.h"

namespace Engine {
struct BoxCollider;
}

namespace Quib {

// Puts the model of a house into its place as soon as it is there, below the house, which takes its shape for taps.
class HomeScreenItemLoader : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleLateFrame() override;

 protected:
  virtual void AfterModelLoaded(Engine::SceneObject& newObject);  // the base's work is done: it goes
  void WaitForModel() { _isWaitingForAsset = true; }
  void RemoveGhost();  // the child of that name, which stands there until then

  EHomeScreenItemType _itemType = EHomeScreenItemType::Alliance;
  Engine::Ref<HomeScreenAssetPreloader> _assetPreloader;

 private:
  void Place(Engine::SceneObject& model);
  void TakeShapeOf(const Engine::SceneObject& model);

  bool _isWaitingForAsset = false;
  float _timeToCheckForAsset = 0;
  DESCRIBED(HomeScreenItemLoader)
};

// Also puts others there later: an event brings a model of its own.
class OverridableHomeScreenItemLoader : public HomeScreenItemLoader {
 public:
  void OverrideCurrentObject(const std::string& objectPath);  // "": the usual one

 protected:
  void AfterModelLoaded(Engine::SceneObject& newObject) override;

 private:
  Engine::Ref<Engine::SceneObject> _currentObject;
  DESCRIBED(OverridableHomeScreenItemLoader)
};

}  // namespace Quib
