#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Collection/Filters/RosterFilterViewModel.h"

namespace Quib {

// A row of the panel of filters.
class RosterFilterElementViewModel : public ViewModelOf<FilterElementContext> {
 public:
  PropertyBinding<std::string> Label, CategoryTitleLabel;
  PropertyBinding<std::string> Icon;  // the tag whose icon it is
  PropertyBinding<bool> Toggle, Interactable, CategoryTitle, IconAvailable;
  PropertyBinding<float> GrayOutCanvasGroupAlpha;

  void HandleCreation() override;
  void OnShow() override;
  bool IsEmptySpace() const;  // the row only fills its place in the grid
  void ExecuteAction();

 private:
  void Refresh();
  std::string FindIcon() const;

  float GrayOutAlpha = 0.5f;
  Engine::Ref<RosterFilterViewModel> _panel;
  DESCRIBED(RosterFilterElementViewModel)
};

}  // namespace Quib
