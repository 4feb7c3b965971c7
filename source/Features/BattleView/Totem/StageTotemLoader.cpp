#include "source/Features/BattleView/Totem/StageTotemLoader.h"

#include "framework/Scenes/GameObjectUtils.h"

namespace Quib {

DESCRIBE(StageTotemLoader, Engine::Component, _defaultTotemPath);

void StageTotemLoader::SetTotemData(const std::string& totemBundlePath, const std::string& imageBundlePath,
                                    EZaphEventState initialState, const Engine::Callback<void()>& callback) {
  LoadTotem(totemBundlePath.empty() ? _defaultTotemPath : totemBundlePath, callback);
  LoadImage(imageBundlePath);
  SetState(initialState);
}

void StageTotemLoader::SetState(EZaphEventState eventState) {
  _currentState = eventState;
  if (_loadedTotem) _loadedTotem->SetState(eventState);
}

void StageTotemLoader::DeleteTotem() {
  if (_loadedTotem) Engine::Destroy(&_loadedTotem->Owner());
  _loadedTotem = nullptr;
  _totem.Unload();
  _image.Unload();
}

// ---- The model

void StageTotemLoader::LoadTotem(const std::string& path, const Engine::Callback<void()>& callback) {
  if (path == _totem.CurrentAssetPath()) return callback();
  _totem.OnAssetLoaded = Engine::Bind(this, [this, callback](const Engine::Ref<Engine::SceneObject>& model) {
    PlaceTotem(model);
    callback();
  });
  _totem.Load(path);
}

void StageTotemLoader::PlaceTotem(const Engine::Ref<Engine::SceneObject>& model) {
  if (_loadedTotem) Engine::Destroy(&_loadedTotem->Owner());
  _loadedTotem = nullptr;
  if (!model) return;
  Engine::SceneObject& totem = Engine::Copy(*model, &Owner());
  _loadedTotem = totem.Find<StageTotem>();
  if (!_loadedTotem) {
    Engine::Destroy(&totem);
    return _totem.Unload();
  }
  totem.SetLocalPosition({});
  totem.SetLocalAngles({});
  Morvent::GameObjectUtils::SetLayerRecursive(totem, Owner().Layer);
  _loadedTotem->SetTotemImage(_image.Asset());
  _loadedTotem->SetState(_currentState);
}

// ---- Its picture

void StageTotemLoader::LoadImage(const std::string& path) {
  if (path == _image.CurrentAssetPath()) return;
  ShowImage(nullptr);
  _image.Unload();
  if (path.empty()) return;
  _image.OnAssetLoaded = Engine::Bind<&StageTotemLoader::ShowImage>(this);
  _image.Load(path);
}
void StageTotemLoader::ShowImage(Engine::Ref<Engine::Texture> image) {
  if (_loadedTotem) _loadedTotem->SetTotemImage(image);
}

}  // namespace Quib
