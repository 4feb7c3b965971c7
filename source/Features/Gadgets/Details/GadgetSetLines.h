#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

// A line about the effect of a set for a number of its gadgets.
class GadgetSetDescriptionViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> Count;
  PropertyBinding<std::string> Description;
  PropertyBinding<Engine::Color> BadgeColor;  // of the count
  PropertyBinding<bool> IsRestrictedEffect;

  void SetData(const Engine::Any& data) override;  // a GadgetSetDescriptionContext

 private:
  Engine::Color _lockedBonusColor{1, 1, 1, 1}, _unlockedBonusColor{1, 1, 1, 1};
  DESCRIBED(GadgetSetDescriptionViewModel)
};

// A set of which the character wears at least one gadget.
class GadgetSetDescriptionItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath, GadgetSetName, GadgetSetCount;
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> DescriptionContexts;
  PropertyBinding<std::vector<std::shared_ptr<const Battle::ISkill>>> CharacterGadgetSetInjectedSkills;

  void SetData(const Engine::Any& data) override;  // a GadgetSetDescriptionItemContext
  DESCRIBED(GadgetSetDescriptionItemViewModel)
};

}  // namespace Quib
