#include "source/Game/Catalogue/Models/GIGadgetSet.h"

#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

std::string GIGadgetSet::GetGadgetSetIconPath(const GameItemFacade& gameItemFacade) const {
  const auto icon = gameItemFacade.GetGameItemById<GIAsset>(AssetMap(Data().AssetMap)[EAssetType::Icon]);
  return icon ? icon->EnginePath() : "";
}

}  // namespace Quib
