#pragma once

#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

class GadgetChoice;

// What the set gives that is listed, as long as the player wants to know.
class GadgetSetTooltipViewModel : public GadgetPanelViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath, GadgetSetName;
  PropertyBinding<std::string> GadgetVfxText;  // the key of who alone may use a part of it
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
