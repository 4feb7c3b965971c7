#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Features/BattleView/Totem/StageTotem.h"

namespace Quib {

// Loads a totem and places it below this object. It shows one totem at a time, with the picture of its stage or event.
class StageTotemLoader : public Engine::Component {
 public:
  // Empty paths mean the usual totem and no picture. The callback is also called if the totem can't be loaded.
  void SetTotemData(const std::string& totemBundlePath, const std::string& imageBundlePath,
                    EZaphEventState initialState, const Engine::Callback<void()>& callback);
  void SetState(EZaphEventState eventState);  // also applies to a totem that is still loading
  void DeleteTotem();
  Engine::Ref<StageTotem> LoadedTotem() const { return _loadedTotem; }  // none: not loaded yet

 private:
  void LoadTotem(const std::string& path, const Engine::Callback<void()>& callback);
  void PlaceTotem(const Engine::Ref<Engine::SceneObject>& model);
  void LoadImage(const std::string& path);
  void ShowImage(Engine::Ref<Engine::Texture> image);

  std::string _defaultTotemPath;
  Engine::Ref<StageTotem> _loadedTotem;
  BundleAssetContainer<Engine::SceneObject> _totem;
  BundleAssetContainer<Engine::Texture> _image;
  EZaphEventState _currentState = EZaphEventState::Idle;
  DESCRIBED(StageTotemLoader)
};

}  // namespace Quib
