#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Util/SpriteHelper.h"

namespace Quib {

struct TagKind {
  const char *NamePart, *BundleName, *AtlasPath;
};
static constexpr TagKind _kinds[] = {
    {"base_character_", AssetBundlePaths::BaseCharacterBundleName, ""},
    {"group_region_", AssetBundlePaths::RegionBundleName, CharacterTagAssetBundleHelper::REGION_AND_ARCHETYPE_ATLAS},
    {"tag_archetype_", AssetBundlePaths::ArchetypesBundleName,
     CharacterTagAssetBundleHelper::REGION_AND_ARCHETYPE_ATLAS},
    {"group_race_", AssetBundlePaths::RaceBundleName, ""},
    {"group_theme_", AssetBundlePaths::ThemeBundleName, CharacterTagAssetBundleHelper::THEMES_ATLAS},
    {"group_special_", AssetBundlePaths::SpecialBundleName, ""},
    {"_boost", "ui/atlas/statboostdynamicui", CharacterTagAssetBundleHelper::BOOSTS_ATLAS}};

std::string CharacterTagAssetBundleHelper::GetTagIconBundleName(const std::string& assetName) {
  for (const TagKind& kind : _kinds) {
    if (assetName.find(kind.NamePart) != std::string::npos) return kind.BundleName;
  }
  return "";
}

std::string CharacterTagAssetBundleHelper::GetAtlasPath(const std::string& assetName) {
  for (const TagKind& kind : _kinds) {
    if (*kind.AtlasPath && assetName.find(kind.NamePart) != std::string::npos) return kind.AtlasPath;
  }
  return "";
}

std::string CharacterTagAssetBundleHelper::RemoveFullPath(const std::string& assetName) {
  size_t slash = assetName.rfind('/'), dot = assetName.rfind('.');
  if (slash == std::string::npos || dot == std::string::npos || dot < slash) return assetName;
  return assetName.substr(slash + 1, dot - slash - 1);
}

void CharacterTagAssetBundleHelper::LoadAtlas(const std::string& atlasPath, const std::string& bundlePath,
                                              AssetHandleRef& atlasAssetHandle,
                                              Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback) {
  AssetHandleHelper::Clear(atlasAssetHandle);
  atlasAssetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      atlasPath,
      [callback](const AssetHandleRef& handle) {
        if (handle->Asset()) callback(handle->Asset().As<Engine::Atlas>());
      },
      bundlePath);
}

bool CharacterTagAssetBundleHelper::LoadSpriteFromAtlas(const std::string& assetName, AssetHandleRef& assetHandle,
                                                        Engine::Callback<void(Engine::Ref<Engine::Sprite>)> callback) {
  std::string spriteName = RemoveFullPath(assetName);
  std::string bundle = GetTagIconBundleName(spriteName), atlasPath = GetAtlasPath(spriteName);
  AssetHandleHelper::Clear(assetHandle);
  if (spriteName.empty() || bundle.empty() || atlasPath.empty()) return false;
  LoadAtlas(atlasPath, bundle, assetHandle, [callback, spriteName](const Engine::Ref<Engine::Atlas>& atlas) {
    Engine::Ref<Engine::Sprite> sprite;
    if (SpriteHelper::TryLoadSpriteFromAsset(atlas, spriteName, sprite) && sprite) callback(sprite);
  });
  return true;
}

}  // namespace Quib
