#include "source/Features/Teams/Pickers/FilterViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = FilterViewModel;

DESCRIBE(FilterViewModel, InitializableViewModel, SortingOptions, SelectedOption, DropDownIsActive, ToggleMenu,
         HideMenu);
DESCRIBE(SortingChoiceViewModel, InitializableViewModel, Label, IsChosen, Choose);

void FilterViewModel::Initialize() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Self::HandleViewState>(this));
  OfferOptions();
}
void FilterViewModel::OnHide() {
  HideMenu();
  InitializableViewModel::OnHide();
}

void FilterViewModel::HandleViewState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next == TeamsStates::SET_ATTACKERS || next == UIStateConstants::SET_DEFENDERS) OfferOptions();
}

void FilterViewModel::ToggleMenu() {
  DropDownIsActive = !DropDownIsActive;
  // The hidden list has dropped its rows, so they are made again.
  if (DropDownIsActive) SortingOptions.ForceBindingNotification();
}

static std::vector<ESortingOptions> Options() {
  using enum ESortingOptions;
  std::vector options{Power, Rank, LevelUp, TuneUp, Rarity};
  const auto context = The<TeamSelectionFacade>()->CurrentContext();
  const auto own = context ? context->OwnSortingOption : std::nullopt;
  if (own) options.insert(options.begin() + (*own == Trending ? 0 : 1), *own);  // a trend comes first
  return options;
}

void FilterViewModel::OfferOptions() {
  std::vector<std::shared_ptr<SortingChoice>> choices;
  for (const ESortingOptions option : Options()) {
    auto choice = std::make_shared<SortingChoice>();
    choice->Option = option;
    choice->Label = Localized("roster_filter_sorting_" + Engine::ToLower(Engine::EnumName(option)));
    choice->Choose = Engine::Bind<&Self::SetCurrentSortingOption>(this);
    choices.push_back(std::move(choice));
  }
  SortingOptions = choices;
  SetCurrentSortingOption(choices[0]->Option);
}

void FilterViewModel::SetCurrentSortingOption(ESortingOptions option) {
  HideMenu();
  for (const auto& choice : SortingOptions.Value()) {
    choice->IsChosen = choice->Option == option;
    if (choice->IsChosen) SelectedOption = choice->Label;
  }
  SortingOptions.ForceBindingNotification();
  The<TeamSelectionFacade>()->SetCurrentSortOption(option);
}

void SortingChoiceViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  Label = _data ? _data->Label : "";
  IsChosen = _data && _data->IsChosen;
}
void SortingChoiceViewModel::Choose() {
  if (_data) _data->Choose(_data->Option);
}

}  // namespace Quib
