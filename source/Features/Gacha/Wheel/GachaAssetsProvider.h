#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryGacha.h"
#include "source/Features/Gacha/Wheel/GachaAssetLoader.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

struct GachaImpl;

// The assets of the screen with the gacha wheels: the wheels, the pictures of their buttons, the characters beside
// them.
class GachaAssetsProvider : public Engine::Object {
 public:
  using Gacha = std::shared_ptr<const GachaImpl>;
  using Object = Engine::Ref<Engine::SceneObject>;
  using Picture = Engine::Ref<Engine::Sprite>;

  explicit GachaAssetsProvider(FigurePlace characters);

  // ---- What is loaded; none: not yet
  Object TryGetWheelAssets(const Gacha& gacha);
  Picture TryGetSideButtonImage(const Gacha& gacha);
  Object TryGetCharacterAsset(const Gacha& gacha);

  // ---- Loading

  // The callback gets the asset once it is loaded, at once if it already is, or null after a failure. It isn't called
  // if the asset is unloaded before that.
  void LoadWheelObject(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Object&)> callback);
  void LoadSideButtonImage(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Picture&)> callback);
  void LoadCharacter(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Object&)> callback);

  void UnloadCachedWheels() { _wheelObjects.DestroyDisposableObjects(); }
  void UnloadCachedCharacters(const Gacha& current);  // except that of the current wheel
  void UnloadSideButtonImages() { _sideButtonImages.DestroyDisposableObjects(); }
  void UnloadTemporaryAssets(const Gacha& current);  // everything except the current wheel's character

 private:
  GachaAssetLoader<Object, AssetHandleRef> _wheelObjects;
  GachaAssetLoader<Picture, AssetHandleRef> _sideButtonImages;
  GachaAssetLoader<Object, CharacterObjectFactoryGacha::Handle> _characterObjects;
};

}  // namespace Quib
