/*
 * Collects the fixed names and paths that the asset code shares, with a few helpers that derive
 * one form from another. Two forms occur and must not be mixed: asset paths mostly begin with
 * "Assets/" and keep their letter case, while bundle names are lower case and have neither that
 * prefix nor an extension. AssetPathToBundleName leads from the first form to the second. The
 * constants are plain C strings, so joining two of them with + needs a std::string on one side.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Quib {

// Tells which bundle contains an asset, and where the game's assets are in the bundles.
struct AssetBundlePaths {
  // Bundles
  static constexpr const char* BaseCharacterBundleName = "ui/atlas/charactertags";
  // Region and archetype tags share one bundle, so this value and the next have to change
  // together.
  static constexpr const char* RegionBundleName = "ui/atlas/region_and_archetype_tags";
  static constexpr const char* ArchetypesBundleName = "ui/atlas/region_and_archetype_tags";
  static constexpr const char* RaceBundleName = "ui/atlas/racetags";
  static constexpr const char* ThemeBundleName = "ui/atlas/themetags";
  static constexpr const char* SpecialBundleName = "ui/atlas/specialtags";
  static constexpr const char* MainAssetBundleAndroidName = "android";
  static constexpr const char* MainAssetBundleIosName = "ios";
  static constexpr const char* MainAssetBundleStandaloneWindowsName = "standalone-windows";
  static constexpr const char* MainAssetBundleWebGL = "webgl";
  // Fixed at compile time: code that uses this name gets "android", whatever device it runs on.
  static constexpr const char* MainAssetBundleName = MainAssetBundleAndroidName;  // holds the manifest of all others
  static constexpr const char* MainAssetBundleManifestName = "AssetBundleManifest";
  static constexpr const char* AllianceFlagsBundleName = "ui/textures/alliance/flag_source";
  // Ends with a slash, so it is only the beginning of a bundle name.
  static constexpr const char* CityBuilderCharacterAnimationBundleName = "animations/city_builder/";
  static constexpr const char* STATS_BUNDLE_PATH = "staticcontent/statsbundle";
  static constexpr const char* SKILLS_BUNDLE_PATH = "staticcontent/skillbundle";
  static constexpr const char* FTUE_BUNDLE_PATH = "staticcontent/ftuebundle";
  static constexpr const char* SPECIAL_BUFF_VFX_DEPENDENCIES = "_SpecialBuffVFXDependenciesSO";  // a data asset

  // Folders
  static constexpr const char* AssetsFolderName = "Assets";
  // Joined to the device's data folder by AssetBundlesDownloadPath.
  static constexpr const char* AssetBundlesFolderName = "AssetBundles";
  static constexpr const char* InitialContentFolderName = "InitialContent";
  // This folder and the next two each have their own descriptor among the shipped files, such as
  // "skills/streamingAssets.json".
  static constexpr const char* SKILLS_ASSETS_FOLDER_NAME = "skills";
  static constexpr const char* STATS_ASSETS_FOLDER_NAME = "stats";
  static constexpr const char* FTUE_ASSETS_FOLDER_NAME = "ftue";
  static constexpr const char* StreamingAssetsDescriptorName = "streamingAssets.json";

  // Assets, and what the paths of many begin with
  static constexpr const char* AssetsLocalPath = "Assets/";
  // The trailing slash belongs to these prefixes, because a name is appended directly, as
  // GetVadovSceneBundleName does.
  static constexpr const char* CharacterTemplatesLocalPath = "Assets/characters/";
  static constexpr const char* CharacterIconsLocalPath = "Assets/UI/Icons/Characters/";
  static constexpr const char* SkillIconsLocalPath = "Assets/UI/Icons/Skills/";
  static constexpr const char* MaterialIconsLocalPath = "Assets/UI/Icons/Materials/";
  static constexpr const char* MaterialSpecialIconsLocalPath = "Assets/UI/Textures/IconPackages/";
  static constexpr const char* ShopIconsLocalPath = "Assets/UI/Textures/Shop/";
  static constexpr const char* CampaignIconsLocalPath = "Assets/UI/Textures/Campaign/";
  static constexpr const char* ShopBuildingIconLocalPath = "Assets/UI/Icons/Buildings/";
  static constexpr const char* HomeScreenLeagueShieldLocalPath = "Assets/UI/Prefabs/Home/League/";
  static constexpr const char* CityBuilderCharacterAnimationOverridesLocalPath =
      "Assets/animation_overrides/characters/city_builder/";
  static constexpr const char* CHARACTER_VADOV_DATA_LOCAL_PATH = "Assets/data/vadov/characters/";
  static constexpr const char* VadovPropsDataLocalPath = "Assets/data/vadov/props/";
  static constexpr const char* VadovSkillsDataLocalPath = "Assets/data/vadov/skills/";
  static constexpr const char* VadovVfxsDataLocalPath = "Assets/data/vadov/vfxs/";
  static constexpr const char* VadovBackgroundScenesLocalPath = "Assets/scenes/vadov/";
  // A complete asset path with its extension, not a prefix; nothing is appended to it.
  static constexpr const char* BATTLE_FOG_FX_LOCAL_PATH = "Assets/particles/pranks/scene_effects/fog_endurance.prefab";
  static constexpr const char* HOME_ICON_URL_BASED =
      "Assets/UI/Prefabs/Merchandisings/HomeIcon/asset_icon_home_icon_url_based.prefab";
  static constexpr const char* LIFE_BAR_POSITIONS_FILE_BUNDLE_PATH =
      "Assets/UI/Prefabs/Battle/character_positions.bytes";
  // Written without "Assets/", which AssetPathToBundleName accepts as well: it gives
  // "ui/textures/alliance/flag_source", the same as AllianceFlagsBundleName.
  static constexpr const char* AllianceFlagsBundlePath = "UI/Textures/Alliance/Flag_Source";
  static constexpr const char* AlliancePalettesBundlePath = "UI/Textures/Alliance/Flag_Palettes";

  static std::string AssetBundlesDownloadPath();                     // the folder of downloads
  // Four paths: the shipped folder's own list first, then those of skills, stats and ftue. They
  // are only put together here, so a path doesn't prove that its file exists.
  static std::vector<std::string> StreamingAssetsDescriptorPaths();  // the lists of what ships with the game

  // "Assets/UI/Icons/Skills/skill_a.png" -> "ui/icons/skills/skill_a"; the first dot ends it, in a folder too.
  static std::string AssetPathToBundleName(std::string_view assetPath);
  // Removes the prefix only at the start and keeps the letter case of the rest; a path without it
  // comes back unchanged.
  static std::string RemoveAssetsLocalPath(std::string_view assetsLocalPath);
  // Expects the scene's name without "Assets/scenes/vadov/", which is put in front here.
  static std::string GetVadovSceneBundleName(const std::string& sceneName);
};

}  // namespace Quib
