#pragma once

#include <map>
#include <string>
#include <vector>

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Bindings/MeshMaterialInfo.h"
#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Battle {
class VadovModel;
}
class GIBaseItem;
class GICharacter;
struct GameItemSetup;
class Merchandising;
struct IAssetMapHolder;

// Finds and loads the pictures, models and bundles of the catalogue's items.
class AssetFacade : public Engine::Object {
 public:
  enum class EIconType : int32_t { Regular = 0, Small = 1, Special = 2 };
  template <class T>
  using Receiver = Engine::Callback<void(const T&)>;
  using SpriteRef = Engine::Ref<Engine::Sprite>;

  // The icons that the setup contains for an item. Any of them may be missing.
  struct ItemIcons {
    SpriteRef Regular, Small, Special;
    // Only regions have these, a Tag and a RegionColor.
    MeshMaterialInfo IconMeshMaterialInfo, TazoMeshMaterialInfo, BaseMeshMaterialInfo;
    std::string Tag;
    std::optional<Engine::Color> RegionColor;
    bool IgnoreIndividualIconsBundlePath = false;  // its icon has no bundle of its own
    SpriteRef Of(EIconType type) const;            // the icon of that type, or else the next best
  };
  // A place for one icon on a screen. The handle arrives later; the screen unloads it.
  struct AssetHandleWrapper {
    AssetHandleRef AssetHandle;
  };

  AssetFacade();
  ~AssetFacade() override;

  // ---- Icons. Calls that come before the setup is loaded get their result once it is.

  bool IsInitialized() const { return _iconsLoaded; }  // also true, but without icons, if loading the setup has failed
  void AddIconToCache(const std::string& id, ItemIcons icons) { _icons[id] = std::move(icons); }
  void ProcessGameItemSetup(const Engine::Ref<GameItemSetup>& setup);
  void TryGetGameItemIconByTypeAsync(const std::string& itemId, EIconType type, Receiver<SpriteRef> callback);
  // The callback always gets a picture.
  void GetGameItemSetupIconByIdAsync(const std::string& itemId, Receiver<SpriteRef> callback,
                                     EIconType type = EIconType::Regular);
  void GetGameItemIconTagByIdAsync(const std::string& itemId, Receiver<std::string> callback);
  void GetIconMeshMaterialInfoByIdAsync(const std::string& itemId, Receiver<MeshMaterialInfo> callback);
  void GetTazoMeshMaterialInfoByIdAsync(const std::string& itemId, Receiver<MeshMaterialInfo> callback);
  void GetRegionColorAsync(const std::string& regionId, Receiver<Engine::Color> callback);  // magenta if unknown
  // Without an item, empties the wrapper and doesn't call back.
  void LoadIcon(const std::shared_ptr<AssetHandleWrapper>& wrapper, const std::shared_ptr<GIBaseItem>& gameItem,
                AssetLoadCompleteCallback callback, Engine::Any context = {}, EIconType type = EIconType::Regular);
  // For a material whose icon could not be loaded. The context is the item.
  AssetHandleRef LoadMaterialIconFallback(const std::shared_ptr<GIBaseItem>& gameItem,
                                          AssetLoadCompleteCallback callback) const;
  std::vector<std::string> GetAllBundleIconsPaths(EIconType type) const;

  // ---- Paths

  std::string GetCharacterIconPath(const GICharacter& character) const;
  std::string GetSkillIconPath(const std::string& iconName) const;
  std::string GetIconPath(const GIBaseItem& material) const;
  std::string GetIconPath(const std::string& iconName) const;
  std::string GetXpIconPath() const { return GetIconPath("xp"); }
  std::string GetStoreIconPath(const std::string& iconName) const;
  std::string GetBuildingIconPath(const std::string& buildingName) const;
  std::string GetClipPath(const std::string& characterFamily, const std::string& clipName) const;
  // Returns "" if the holder has no such asset. An icon without a path gets one from the name of its asset, or else of
  // the item.
  std::string GetMappedAssetEnginePath(const IAssetMapHolder& holder, EAssetType type,
                                       const std::string& folderPath = "") const;
  std::string GetAssetEnginePath(const std::string& assetId) const;  // "": no such asset
  std::string GetMerchandisingAsset(const Merchandising& merchandising, EAssetType type) const;

  // ---- Assets. Without a path the handle is missing or IsNull, and the callback isn't called.

  AssetHandleRef GetAssetFromAssetMapByType(const IAssetMapHolder& holder, AssetLoadCompleteCallback callback,
                                            EAssetType type, Engine::Any context = {}) const;
  AssetHandleRef GetAssetByIdAsync(const std::string& assetId, AssetLoadCompleteCallback callback,
                                   const std::string& assetBundlePath = "", Engine::Any context = {}) const;
  void GetSpriteByAssetIdAsync(const std::string& assetId, Receiver<SpriteRef> callback,
                               const std::string& assetBundlePath = "") const;
  AssetHandleRef GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const;
  AssetHandleRef GetMappedAssetById(const std::string& assetId, AssetLoadCompleteCallback callback) const;
  AssetHandleRef GetMappedAssetByName(const std::string& assetMappingName, AssetLoadCompleteCallback callback) const;
  AssetHandleRef GetRibbonMaterial(const std::string& regionName, AssetLoadCompleteCallback callback) const;
  static SpriteRef GetSpriteFromAssetHandle(const AssetHandleRef& handle);

  // ---- Characters and crates

  // Skin 0: the skin of the player's own character, or else the first one.
  AssetHandleRef GetCharacterTemplate(const std::string& characterId, int32_t skin, AssetLoadCompleteCallback callback,
                                      bool loadSync = false) const;
  void UpdateCharacterSkin(const GICharacter& giCharacter, int32_t& skin) const;
  // The character whose looks this one has: its own, or another one's if the designers say so. Null for an unknown id.
  static std::shared_ptr<GICharacter> FindModelOf(const std::string& characterId);
  // The name that its variants share; "": unknown.
  static std::string GetCharacterFamily(const std::string& characterName);
  static std::string GetCharacterTemplatePath(const std::string& family, const std::string& name, int32_t skin);
  static Engine::SceneObject& SafeInstantiateCrate(const Engine::Ref<Engine::Object>& sourceAsset);
  static SpriteRef SafeLoadCrateSprite(const SpriteRef& sourceAsset);

  // ---- What a battle has to load first. Missing bundles are downloaded

  void CheckAssetBundleForCharacter(const std::string& characterId, const Battle::VadovModel& vadovModel) const;
  void CheckAssetBundleForVadovBackground(const std::string& regionId) const;
  static void CheckBundle(const std::string& bundlePath);

 private:
  void ReadIcons(const GameItemSetup& setup);
  void WithIcons(const std::string& itemId, Engine::Callback<void(const ItemIcons*)> callback);

  std::map<std::string, ItemIcons> _icons;
  std::vector<Engine::Callback<void()>> _onIconsReady;
  bool _iconsLoaded = false;
  AssetHandleRef _gameItemAssetHandle;
};

}  // namespace Quib
