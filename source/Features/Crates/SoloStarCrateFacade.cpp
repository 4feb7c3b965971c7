#include "source/Features/Crates/SoloStarCrateFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<SoloStarCrateFacade> _entry(58);

SoloStarCrateFacade::SoloStarCrateFacade() : _service(ServiceLookup()) {
  const auto handleFeature = [this](const FeatureUnlockedMessage& message) {
    if (message.Feature == EPlayerItemType::SoloStarCrateUnlocker) GetSoloStarCrateInfo();
  };
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind(this, handleFeature));
}

std::shared_ptr<SoloStarCrateInfo> SoloStarCrateFacade::CurrentSoloStarCrateInfo() const {
  return _service->CurrentSoloStarCrateInfo();
}
void SoloStarCrateFacade::GetSoloStarCrateInfo() {
  if (IsFeatureAvailable()) _service->GetSoloStarCrateInfo();
}
bool SoloStarCrateFacade::IsFeatureAvailable() const {
  const Engine::Ref<InventoryFacade> inventory = ServiceLookup();
  return inventory->IsPlayerFeatureAvailable(PlayerFeatureType::SoloStarCrate);
}

}  // namespace Quib
