#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Does nothing until the player has the feature.
static DeepLinkCommand ToFeature(PlayerFeatureType feature, const char* state) {
  const auto inventory = The<InventoryFacade>();
  return inventory->IsPlayerFeatureAvailable(feature) ? DeepLinkManager::ToState(state) : nullptr;
}

static const DeepLinkManager::Processor _link("statboost", [](const DeepLinkUrl& url) {
  const std::string version = url.Parameter("version");
  if (version == "v2") return ToFeature(PlayerFeatureType::StatBoostV2, UIStateConstants::STAT_BOOST_V2_MAIN_MENU);
  if (!version.empty() && version != "v1") return DeepLinkCommand();
  return ToFeature(PlayerFeatureType::StatBoostV1, UIStateConstants::STAT_BOOST_MAIN_MENU);
});

}  // namespace Quib
