#pragma once

#include "source/Features/Crates/Banks/BankViewModel.h"

namespace Quib {

// The bank of an opponent whom the player may raid: what the raid costs, and what it may bring.
class PrizeBattleItemViewModel : public BankViewModel {
 public:
  PropertyBinding<int32_t> AttackEnergyCost;
  PropertyBinding<std::shared_ptr<GIModel>> AttackCostItem;
  PropertyBinding<bool> ShowRefreshCost;  // the battle costs something
  PropertyBinding<int32_t> EnemyTrophy, MaxTrophiesRewarded;

  void SetData(const Engine::Any& data) override;  // a MatchmakingEntry; anything else is ignored
  void OnShow() override;
  void OnHide() override;
  void OnPlayerNamePressed() override;
  void OnInfoButtonClick() override;

 private:
  std::shared_ptr<MatchmakingEntry> _target;
  Engine::Ref<ViewModel> _price;  // shown if the battle costs something
  DESCRIBED(PrizeBattleItemViewModel)
};

}  // namespace Quib
