#pragma once

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A skill that a fighter gets from a gadget set.
class VadovGadgetTagViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<std::string> GadgetSkillIconPath;    // of the set of gadgets
  PropertyBinding<int32_t> GadgetSkillSetBonusNumber;  // how many gadgets of the set the skill requires

  void SetData(const Engine::Any& data) override;  // a skill
  DESCRIBED(VadovGadgetTagViewModel)
};

}  // namespace Quib
