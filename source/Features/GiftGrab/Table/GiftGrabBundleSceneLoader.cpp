#include "source/Features/GiftGrab/Table/GiftGrabBundleSceneLoader.h"

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/IconLocation.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabBundleSceneLoader, BundleSceneLoader);

static constexpr double _patience = 15;  // seconds behind the loading screen; after that the game starts without them

static std::vector<std::string> BundlesOfGifts(const AssetFacade& assets) {
  std::set<std::string> bundles;
  const auto rules = The<GiftGrabFacade>()->CurrentConfig();
  for (const std::string& gift : rules ? rules->PossibleRewardIds : std::vector<std::string>()) {
    if (auto bundle = TryGetBundleNameFromGameItemId(gift)) bundles.insert(*std::move(bundle));
  }
  for (const std::string& path : assets.GetAllBundleIconsPaths(AssetFacade::EIconType::Special)) {
    bundles.insert(AssetBundlePaths::AssetPathToBundleName(path));
  }
  return {bundles.begin(), bundles.end()};
}

Engine::Routine GiftGrabBundleSceneLoader::LoadWithGifts() {
  const auto assets = The<AssetFacade>();
  co_await Engine::Until([assets, end = Engine::Time::UnscaledNow() + _patience] {
    return assets->IsInitialized() || Engine::Time::UnscaledNow() >= end;
  });
  Load(BundlesOfGifts(*assets), [] { The<QuibStateManager>()->RequestStateChange(GameState::Home); });
}

}  // namespace Quib
