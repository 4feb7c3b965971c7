#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryGacha.h"
#include "source/Features/Gacha/GachaAssetLoader.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

struct GachaImpl;

// What the screen of the gacha wheels shows: the wheels, the pictures of their buttons, the characters beside them.
class GachaAssetsProvider : public Engine::Object {
 public:
  using Gacha = std::shared_ptr<const GachaImpl>;
  using Object = Engine::Ref<Engine::SceneObject>;
  using Picture = Engine::Ref<Engine::Sprite>;

  explicit GachaAssetsProvider(FigurePlace characters);

  Object TryGetWheelAssets(const Gacha& gacha);  // this and the next two: none while the asset isn't loaded
  Picture TryGetSideButtonImage(const Gacha& gacha);
  Object TryGetCharacterAsset(const Gacha& gacha);

  // Called back once it is there, at once if it is already, and with none after a failure; never when it was unloaded
  // meanwhile.
  void LoadWheelObject(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Object&)> callback);
  void LoadSideButtonImage(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Picture&)> callback);
  void LoadCharacter(const Gacha& gacha, Engine::Callback<void(const Gacha&, const Object&)> callback);

  void UnloadCachedWheels() { _wheelObjects.DestroyDisposableObjects(); }
  void UnloadCachedCharacters(const Gacha& current);  // but that one's
  void UnloadSideButtonImages() { _sideButtonImages.DestroyDisposableObjects(); }
  void UnloadTemporaryAssets(const Gacha& current);  // all but the wheel's character

 private:
  GachaAssetLoader<Object, AssetHandleRef> _wheelObjects;
  GachaAssetLoader<Picture, AssetHandleRef> _sideButtonImages;
  GachaAssetLoader<Object, CharacterObjectFactoryGacha::Handle> _characterObjects;
};

}  // namespace Quib
