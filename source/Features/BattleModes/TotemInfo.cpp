#include "source/Features/BattleModes/TotemInfo.h"

#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

static void LoadPath(const GameItemFacade& catalogue, const std::string& assetId, std::string& path) {
  if (assetId.empty()) return;
  auto asset = catalogue.GetGameItemById<GIAsset>(assetId);
  path = asset ? asset->EnginePath() : "";
}

void TotemInfo::LoadAssetPaths(const GameItemFacade& gameItemFacade) {
  LoadPath(gameItemFacade, TotemAssetId, TotemAssetPath);
  LoadPath(gameItemFacade, TotemImageId, ImagePath);
}

}  // namespace Quib
