#include "source/Features/Crates/SoloStarCrateFacade.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

// It hears of battles: made by the first screen that asks for it, it would begin to listen while one is ending.
static const InitializeInventoryFacade::Entry<SoloStarCrateFacade> _entry(58);

SoloStarCrateFacade::SoloStarCrateFacade() : _service(Collaborator()) {
  const auto handleFeature = [this](const FeatureUnlockedMessage& message) {
    if (message.Feature == EPlayerItemType::SoloStarCrateUnlocker) GetSoloStarCrateInfo();
  };
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind(this, handleFeature));
  MessageRouter::AddListener<EndMatchMessage>(Engine::Bind<&SoloStarCrateFacade::HandleBattle>(this));
}

// The server knows the new stars only after the request that ends the battle, which is sent in this frame. So wait for
// its answer.
void SoloStarCrateFacade::HandleBattle(const EndMatchMessage& battle) {
  if (battle.IsCampaignBattle || battle.Stars < 1) return;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, [this] {
    The<EndMatchSystem>()->WhenAnswered(Engine::Bind<&SoloStarCrateFacade::GetSoloStarCrateInfo>(this));
  }));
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
