#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Loads the icons of character tags from a few atlases. The kind of tag determines the atlas.
struct CharacterTagAssetBundleHelper {
  static constexpr const char* REGION_AND_ARCHETYPE_ATLAS = "assets/ui/atlas/region_and_archetype_tags.spriteatlas";
  static constexpr const char* THEMES_ATLAS = "assets/ui/atlas/theme_tags.spriteatlas";
  static constexpr const char* BOOSTS_ATLAS = "assets/ui/atlas/statboostdynamicui.spriteatlas";

  static std::string GetTagIconBundleName(const std::string& assetName);  // "": no such kind of tag
  static std::string GetAtlasPath(const std::string& assetName);          // "": its icons are in no atlas
  static std::string RemoveFullPath(const std::string& assetName);        // "folder/icon.png" -> "icon"

  // Both first unload what the handle contains. There is no callback if nothing is found.
  static void LoadAtlas(const std::string& atlasPath, const std::string& bundlePath, AssetHandleRef& atlasAssetHandle,
                        Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback);
  static bool LoadSpriteFromAtlas(const std::string& assetName, AssetHandleRef& assetHandle,
                                  Engine::Callback<void(Engine::Ref<Engine::Sprite>)> callback);
};

}  // namespace Quib
