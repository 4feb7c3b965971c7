#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

namespace Battle {
struct ISkill;
}

// A skill of the active fighter. A tap plays it, a long press opens its description.
class VadovActionsItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> SkillId, SkillName, SkillDescription;
  PropertyBinding<std::string> Skill;  // its icon
  PropertyBinding<Engine::Color> BackgroundColor;
  PropertyBinding<bool> IsActive, IsAvailable;  // can be played now; its data could be read
  PropertyBinding<bool> ShowCooldown;
  PropertyBinding<int32_t> Cooldown;  // turns
  PropertyBinding<float> CooldownProgress;
  PropertyBinding<bool> ShouldDisplayTooltip;
  PropertyBinding<bool> IsNemesisSkill, IsGadgetSkill;
  PropertyBinding<std::string> GadgetSkillIconPath;  // of the set of gadgets that gives the skill
  PropertyBinding<int32_t> GadgetSkillSetBonusNumber;

  void HandleEnable() override;
  void SetData(const Engine::Any& data) override;  // a UISkillAndAttackerInfo
  void OnClick();
  void OnHold();

 private:
  void ShowGadgetSet(const Battle::ISkill& skill);
  DESCRIBED(VadovActionsItemViewModel)
};

}  // namespace Quib
