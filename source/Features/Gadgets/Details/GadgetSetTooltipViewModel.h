#pragma once

#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

class GadgetChoice;

// Explains the effects of the set whose gadgets are listed.
class GadgetSetTooltipViewModel : public GadgetPanelViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath, GadgetSetName;
  PropertyBinding<std::string> GadgetVfxText;  // a key: the characters that may use the restricted effect
  PropertyBinding<bool> HasRestrictedSkill;
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> DescriptionContexts;

  void HandleCreation() override;
  void OnFindGadgetSetResourcesButtonClick();

 private:
  void Refresh();

  Engine::Ref<GadgetChoice> _choice;
  DESCRIBED(GadgetSetTooltipViewModel)
};

}  // namespace Quib
