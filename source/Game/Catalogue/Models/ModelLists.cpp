// The lists of the catalogue, in the order of their answers.

#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

using namespace Client;

static const ModelList::Entry _lists[] = {
    ModelList::From<&TListModelsResponse::RegionListResponse, &TListRegionResponse::RegionList, GIRegion>(),
    ModelList::From<&TListModelsResponse::AssetListResponse, &TListAssetResponse::AssetList, GIAsset>(),
};

}  // namespace Quib
