#include "source/Features/Crates/SoloStarCrateFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Morvent::MessageRouter;

SoloStarCrateFacade::SoloStarCrateFacade() : _service(Collaborator()) {
  const auto handleFeature = [this](const FeatureUnlockedMessage& message) {
    if (message.Feature == EPlayerItemType::SoloStarCrateUnlocker) GetSoloStarCrateInfo();
  };
  const auto handleBattle = [this](const EndMatchMessage& message) {
    if (!message.IsCampaignBattle && message.Stars > 0) GetSoloStarCrateInfo();
  };
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind(this, handleFeature));
  MessageRouter::AddListener<EndMatchMessage>(Engine::Bind(this, handleBattle));
}

std::shared_ptr<SoloStarCrateInfo> SoloStarCrateFacade::CurrentSoloStarCrateInfo() const {
  return _service->CurrentSoloStarCrateInfo();
}
void SoloStarCrateFacade::GetSoloStarCrateInfo() {
  if (IsFeatureAvailable()) _service->GetSoloStarCrateInfo();
}
bool SoloStarCrateFacade::IsFeatureAvailable() const {
  const Engine::Ref<InventoryFacade> inventory = Collaborator();
  return inventory->IsPlayerFeatureAvailable(PlayerFeatureType::SoloStarCrate);
}

}  // namespace Quib
