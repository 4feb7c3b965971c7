#pragma once

#include "source/Features/Characters/Stage/SkillCells.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

// The popup that explains a skill. The skill is the state's context.
class SkillsDescriptionPopupViewModel : public CharacterStatsSkillsItemViewModel {
 public:
  PropertyBinding<std::vector<UpgradeSkill>> UpgradeSkills;
  PropertyBinding<bool> IsFriendshipSkill, IsRivalrySkill, IsPersonalitySkill;  // a nemesis is a rivalry, too

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }  // the open popup gets another skill
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(SkillsDescriptionPopupViewModel)
};

class SkillsDescriptionPopupItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Description;
  PropertyBinding<bool> IsUnlocked;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(SkillsDescriptionPopupItemViewModel)
};

}  // namespace Quib
