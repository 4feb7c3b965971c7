#include "source/Game/Catalogue/FeatureItemService.h"

#include "engine/core/Error.h"

namespace Quib {

void FeatureItemService::Initialize() { Engine::NotBuilt("FeatureItemService::Initialize"); }
const FeatureItemService::FeatureMap& FeatureItemService::GetFeatureMap() const {
  Engine::NotBuilt("FeatureItemService::GetFeatureMap");
}
bool FeatureItemService::IsPlayerFeatureAvailable(PlayerFeatureType) const {
  Engine::NotBuilt("FeatureItemService::IsPlayerFeatureAvailable");
}
void FeatureItemService::UpdatePlayerFeatures(const InventoryItemsMessage&) {
  Engine::NotBuilt("FeatureItemService::UpdatePlayerFeatures");
}
PlayerFeatureType FeatureItemService::GetFeatureTypeFromPlayerItemType(EPlayerItemType) {
  Engine::NotBuilt("FeatureItemService::GetFeatureTypeFromPlayerItemType");
}
void FeatureItemService::TakeFeatures(const Client::TypedParsedServiceResponse<Client::TListPlayerFeaturesResponse>&) {
  Engine::NotBuilt("FeatureItemService::TakeFeatures");
}

}  // namespace Quib
