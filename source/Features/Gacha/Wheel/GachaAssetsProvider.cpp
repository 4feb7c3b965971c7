#include "source/Features/Gacha/Wheel/GachaAssetsProvider.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static AssetHandleRef LoadPath(const std::string& path, AssetLoadCompleteCallback loaded) {
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(loaded));
}
static void Unload(const AssetHandleRef& handle) {
  if (handle) handle->Unload();
}

static GachaAssetsProvider::Object MakeWheel(const AssetHandleRef& handle) {
  auto wheelTemplate = handle ? handle->Asset().As<Engine::SceneObject>() : nullptr;
  if (!wheelTemplate) return {};
  GachaAssetsProvider::Object wheel = Engine::Copy(wheelTemplate);
  AssetBundleLoadFacade::AssetLoader().RegisterInstance(handle, wheel);
  return wheel;
}
static void DestroyWheel(const GachaAssetsProvider::Object& wheel) {
  Engine::Destroy(wheel);
  AssetBundleLoadFacade::AssetLoader().FreeInstance(wheel);
}

static GachaAssetsProvider::Picture MakePicture(const AssetHandleRef& handle) {
  return handle ? SpriteHelper::CreateSpriteFromAsset(handle->Asset()) : nullptr;
}

using CharacterHandle = CharacterObjectFactoryGacha::Handle;

static auto CharacterBuilder(FigurePlace place) {
  return [place](const std::string& characterId, Engine::Callback<void(const CharacterHandle&)> built) {
    auto factory = The<CharacterObjectFactoryGacha>();
    return factory->BuildCharacter(characterId, std::move(built), place, factory->UILayer());
  };
}

GachaAssetsProvider::GachaAssetsProvider(FigurePlace characters)
    : _wheelObjects({LoadPath, MakeWheel, DestroyWheel, Unload}),
      _sideButtonImages({LoadPath, MakePicture, {}, Unload}),
      _characterObjects({CharacterBuilder(std::move(characters)),
                         [](const CharacterHandle& handle) { return handle ? handle->Instance() : nullptr; },
                         {},
                         [](const CharacterHandle& handle) {
                           if (handle) handle->Free();
                         }}) {}

GachaAssetsProvider::Object GachaAssetsProvider::TryGetWheelAssets(const Gacha& gacha) {
  return _wheelObjects.GetAsset(gacha->Gacha);
}
GachaAssetsProvider::Picture GachaAssetsProvider::TryGetSideButtonImage(const Gacha& gacha) {
  return _sideButtonImages.GetAsset(gacha->ButtonImage);
}
GachaAssetsProvider::Object GachaAssetsProvider::TryGetCharacterAsset(const Gacha& gacha) {
  return _characterObjects.GetAsset(gacha->CharacterGameItemId);
}

void GachaAssetsProvider::LoadWheelObject(const Gacha& gacha,
                                          Engine::Callback<void(const Gacha&, const Object&)> callback) {
  _wheelObjects.LoadAsset(gacha->Gacha, [gacha, callback](const Object& wheel) { callback(gacha, wheel); });
}
void GachaAssetsProvider::LoadSideButtonImage(const Gacha& gacha,
                                              Engine::Callback<void(const Gacha&, const Picture&)> callback) {
  _sideButtonImages.LoadAsset(gacha->ButtonImage, [gacha, callback](const Picture& image) { callback(gacha, image); });
}
void GachaAssetsProvider::LoadCharacter(const Gacha& gacha,
                                        Engine::Callback<void(const Gacha&, const Object&)> callback) {
  _characterObjects.LoadAsset(gacha->CharacterGameItemId,
                              [gacha, callback](const Object& character) { callback(gacha, character); });
}

void GachaAssetsProvider::UnloadCachedCharacters(const Gacha& current) {
  _characterObjects.DestroyDisposableObjects(current ? current->CharacterGameItemId : "");
}
void GachaAssetsProvider::UnloadTemporaryAssets(const Gacha& current) {
  UnloadCachedWheels();
  UnloadCachedCharacters(current);
  UnloadSideButtonImages();
}

}  // namespace Quib
