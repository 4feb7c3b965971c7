#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/BattleInputMessages.h"

namespace Quib {

// What the fighter whose turn it is can do: a button for each skill, and those that act by themselves.
class VadovActionsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowSkills;
  PropertyBinding<std::vector<UISkillAndAttackerInfo>> VadovSkills, PassiveSkills;  // the shortest cooldown first

  void HandleCreation() override;
  void OnHide() override;

 private:
  void SetSkills(const SetAttackerSkills& message);
  void Show(const ShowAttackerSkills&) { ShowSkills = true; }
  void Hide(const HideAttackerSkills&) { ShowSkills = false; }
  DESCRIBED(VadovActionsViewModel)
};

}  // namespace Quib
