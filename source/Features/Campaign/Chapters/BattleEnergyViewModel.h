#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct InventoryItemsMessage;
struct PeriodicRewardMessage;

struct BattleEnergyData {
  std::string EnergyItemId;
};

// The time until the player gets more of an energy for battles.
class BattleEnergyViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> RemainingTime;  // "-": no more is coming
  PropertyBinding<bool> IsOnItsWay;

  void SetData(const Engine::Any& data) override;  // a BattleEnergyData
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleReward(const PeriodicRewardMessage&) { Count(); }
  void HandleItems(const InventoryItemsMessage&) { Count(); }
  bool IsFull() const;
  void Count();
  void HandleRefilled();

  std::string _energyId;
  ServerCountdown _clock{RemainingTime, Engine::Bind<&BattleEnergyViewModel::HandleRefilled>(this)};
  DESCRIBED(BattleEnergyViewModel)
};

}  // namespace Quib
