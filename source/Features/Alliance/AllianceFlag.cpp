#include "source/Features/Alliance/AllianceFlag.h"

#include "engine/core/Text.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Paths = AssetBundlePaths;

// "flag_source.owl.png" -> "flag_source.owl_small.png"
static std::string SmallVariantOf(std::string path) {
  const size_t ending = path.rfind('.');
  return ending == std::string::npos ? path : path.insert(ending, "_small");
}

static AssetHandleRef LoadAsset(const std::string& path, const char* bundle, AssetLoadCompleteCallback loaded) {
  if (path.empty()) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(loaded), Engine::ToLower(bundle));
}

void AllianceFlag::Load(const AllianceFlagSourceAndPaletteAssetIds& ids, Engine::Callback<void()> loaded,
                        bool isSmall) {
  Clear();
  _loaded = std::move(loaded);
  const auto assets = The<AssetFacade>();
  const std::string emblem = assets->GetAssetEnginePath(ids.FlagSourceAssetId);
  const std::string palette = assets->GetAssetEnginePath(ids.FlagPaletteAssetId);
  _missing = int32_t(!emblem.empty()) + int32_t(!palette.empty());
  _emblemHandle = LoadAsset(isSmall ? SmallVariantOf(emblem) : emblem, Paths::AllianceFlagsBundlePath,
                            Engine::Bind<&AllianceFlag::ApplyEmblem>(this));
  _paletteHandle =
      LoadAsset(palette, Paths::AlliancePalettesBundlePath, Engine::Bind<&AllianceFlag::ApplyPalette>(this));
  if (_missing == 0) _loaded();
}

void AllianceFlag::Clear() {
  AssetHandleHelper::Clear(_emblemHandle);
  AssetHandleHelper::Clear(_paletteHandle);
  Emblem = nullptr;
  Palette = nullptr;
}

void AllianceFlag::ApplyEmblem(const AssetHandleRef& handle) {
  Emblem = handle->Asset().As<Engine::Texture>();
  NotifyWhenComplete();
}
void AllianceFlag::ApplyPalette(const AssetHandleRef& handle) {
  Palette = handle->Asset().As<AllianceFlagPaletteAsset>();
  NotifyWhenComplete();
}
void AllianceFlag::NotifyWhenComplete() {
  if (--_missing == 0) _loaded();
}

}  // namespace Quib
