/*
 * Counts down to the next periodic gain of one energy. Count runs on show and after each reward or
 * inventory message, and either sets the clock or falls back to HandleRefilled, which is also the
 * clock's own callback. Hiding clears the clock.
 */
#include "source/Features/Campaign/Chapters/BattleEnergyViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/BattleEnergiesManager.h"

namespace Quib {

DESCRIBE(BattleEnergyViewModel, InitializableViewModel, RemainingTime, IsOnItsWay);

void BattleEnergyViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* energy = data.As<BattleEnergyData>();
  // Data of another type empties the id, so the energy set before doesn't linger.
  _energyId = energy ? energy->EnergyItemId : "";
}

void BattleEnergyViewModel::Initialize() {
  ListenWhileShown<&BattleEnergyViewModel::HandleReward, &BattleEnergyViewModel::HandleItems>(this);
}

void BattleEnergyViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Count();
}
void BattleEnergyViewModel::OnHide() {
  _clock.Clear();
  InitializableViewModel::OnHide();
}

// Only the campaigns' energy has a total, as in the top bar.
bool BattleEnergyViewModel::IsFull() const {
  const auto inventory = The<InventoryFacade>();
  // With a total of 10, both 10 and 12 count as full. Other energies give false here and go on to
  // the clock.
  return _energyId == inventory->Token.CampaignEnergyId &&
         inventory->Token.CampaignEnergy >= inventory->PlayerExperience.CampaignEnergyTotal;
}

void BattleEnergyViewModel::Count() {
  if (IsFull()) return HandleRefilled();
  const auto periodic = BattleEnergiesManager::GetPeriodicByRewardId(_energyId);
  const auto reward = periodic ? periodic->GetGameItem<GIPeriodicReward>() : nullptr;
  // The next gain is due one period after the last: an update at 1000 with a period of 300 gives
  // 1300.
  if (reward) _clock.Set(periodic->LastUpdate + reward->RewardPeriod());
  IsOnItsWay = _clock.SecondsLeft() > 0;
  // A due time that has already passed leaves no seconds, so the dash shows instead of a zero.
  if (!IsOnItsWay) HandleRefilled();
}

void BattleEnergyViewModel::HandleRefilled() {
  // The clock writes to RemainingTime, so it is cleared before the dash is set.
  _clock.Clear();
  RemainingTime = "-";
  IsOnItsWay = false;
}

}  // namespace Quib
