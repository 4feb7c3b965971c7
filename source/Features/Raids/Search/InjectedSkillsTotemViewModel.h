#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/BattleModes/TotemInfo.h"

namespace Quib {

namespace Battle {
struct ISkill;
}

// The popup of a totem that gives skills to the fighters.
class InjectedSkillsTotemViewModel : public ViewModelOf<InjectedSkillsTotemInfo> {
 public:
  PropertyBinding<std::string> TitleLocKey, DescriptionLocKey;
  PropertyBinding<std::vector<InjectedSkillsInfo>> BrawlSkills;

  void OnShow() override;
  void OnCloseButtonClick();
  DESCRIBED(InjectedSkillsTotemViewModel)
};

// One of the totem's skills.
class InjectedSkillsTotemItemViewModel : public ViewModelOf<InjectedSkillsInfo> {
 public:
  PropertyBinding<std::string> Name, Description;
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<bool> IsPassiveSkill;

  void OnShow() override;
  DESCRIBED(InjectedSkillsTotemItemViewModel)
};

}  // namespace Quib
