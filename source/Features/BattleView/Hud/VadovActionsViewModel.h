#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/BattleInputMessages.h"

namespace Quib {

// The skills of the fighter whose turn it is: a button for each active one, and the passive ones.
class VadovActionsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowSkills;
  PropertyBinding<std::vector<UISkillAndAttackerInfo>> VadovSkills;    // the shortest cooldown first
  PropertyBinding<std::vector<UISkillAndAttackerInfo>> PassiveSkills;  // those of gadgets last

  void HandleCreation() override;
  void OnHide() override;

 private:
  void SetSkills(const SetAttackerSkills& message);
  void Show(const ShowAttackerSkills&) { ShowSkills = true; }
  void Hide(const HideAttackerSkills&) { ShowSkills = false; }
  DESCRIBED(VadovActionsViewModel)
};

}  // namespace Quib
