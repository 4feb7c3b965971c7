#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

enum class ESortingOptions : int32_t;

// One entry of the menu.
struct SortingChoice {
  ESortingOptions Option{};
  std::string Label;
  bool IsChosen = false;
  Engine::Callback<void(ESortingOptions option)> Choose;
};

// The menu of orders for the list of characters. The purpose of the team decides which orders there are; the first one
// is used until the player chooses another.
class FilterViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<SortingChoice>>> SortingOptions;
  PropertyBinding<std::string> SelectedOption;  // the label of the chosen order
  PropertyBinding<bool> DropDownIsActive;

  void Initialize() override;
  void OnHide() override;
  void ToggleMenu();
  void HideMenu() { DropDownIsActive = false; }
  void SetCurrentSortingOption(ESortingOptions option);

 private:
  void OfferOptions();
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  DESCRIBED(FilterViewModel)
};

class SortingChoiceViewModel : public ViewModelOf<SortingChoice> {
 public:
  PropertyBinding<std::string> Label;
  PropertyBinding<bool> IsChosen;
  void SetData(const Engine::Any& data) override;
  void Choose();
  DESCRIBED(SortingChoiceViewModel)
};

}  // namespace Quib
