#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

// The effects of several sets without the sets' names, and the skills that they give.
class GadgetInspectSetGroupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> SetDescriptionContexts;
  PropertyBinding<std::vector<std::shared_ptr<const Battle::ISkill>>> CharacterGadgetSetInjectedSkills;

  void SetData(const Engine::Any& data) override;  // a GadgetSetGroupData
  DESCRIBED(GadgetInspectSetGroupViewModel)
};

}  // namespace Quib
