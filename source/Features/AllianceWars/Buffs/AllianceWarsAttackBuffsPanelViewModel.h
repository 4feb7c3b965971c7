#pragma once

#include "source/Features/AllianceWars/Buffs/NodeBuffItemViewModel.h"

namespace Quib {

// The buffs of the alliance's attackers, on any screen of the war.
class AllianceWarsAttackBuffsPanelViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<BuffItemViewModelContext>> AttackBuffs;

  void OnShow() override;
  void OnHide() override;
  DESCRIBED(AllianceWarsAttackBuffsPanelViewModel)
};

}  // namespace Quib
