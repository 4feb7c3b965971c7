#include "source/Features/Collection/RosterFilterManager.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/RosterFilterViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(RosterFilterViewModel, InitializableViewModel);
DESCRIBE(RosterFilterManager, Engine::Component, _isTeamSelect, ViewModel);

using Manager = RosterFilterManager;

void Manager::HandleCreation() {
  if (!_isTeamSelect) return;
  if (_instance) {
    Engine::Destroy(Owner());
  } else {
    _instance = *this;
  }
}

void Manager::Initialize() {
  if (_isInitialized) return;
  _isInitialized = true;
  auto& locator = Glidan::ServiceFactory::Instance();
  _collectionFacade = locator.Resolve<CollectionFacade>();
  _teamSelectionFacade = locator.Resolve<TeamSelectionFacade>(true);
  Setup();
  _collectionFacade->OnFiltersRefresh.Add(Engine::Bind<&Manager::HandleFiltersRefresh>(this));
  if (!_isTeamSelect) return;
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Manager::HandleViewState>(this));
}

void Manager::HandleFiltersRefresh() {
  Setup();
  ApplyFilters();
}
void Manager::HandleViewState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next == UIStateConstants::CHARACTER_SELECTION_POPUP) HandleFiltersRefresh();
}

// ---- Of the collection, or of the team that is being chosen

Manager::Selection& Manager::Applied() {
  return _isTeamSelect ? _teamFilters : _collectionFacade->CurrentAppliedFilters;
}
const Manager::Selection& Manager::CurrentAppliedFilters() const {
  return _isTeamSelect ? _teamFilters : _collectionFacade->CurrentAppliedFilters;
}
const RosterFilterSets& Manager::Sets() const {
  return _isTeamSelect ? _teamSelectionFacade->CurrentStrategy().CachedFilterSets()
                       : _collectionFacade->CachedFilterSets;
}
RosterFilterSets::Characters Manager::Candidates() const {
  return _isTeamSelect ? _teamSelectionFacade->CurrentStrategy().RestrictedCharacters()
                       : _collectionFacade->GetCollectionList("");
}

// ---- Filtering

void Manager::Setup() {
  ViewModel->Setup(*this);
  const auto& categories = Sets().Categories();
  for (size_t place = 0; place < categories.size(); ++place) {
    ViewModel->PopulateCategory(place, categories[place].Values);
  }
  ViewModel->RefreshFiltersList();
  ViewModel->SetCurrentListedFilters(CurrentAppliedFilters());
}

void Manager::ApplyFilters() {
  const bool isOn = GetTotalFilterAmount() > 0;
  size_t found = 0;
  if (_isTeamSelect) {
    std::optional<RosterFilterSets::Characters> characters;
    if (isOn) characters = Sets().Filter(Candidates(), _teamFilters), found = characters->size();
    _teamSelectionFacade->CurrentStrategy().ApplyFilter(std::move(characters));
  } else {
    _collectionFacade->ApplyFilters();
    found = _collectionFacade->SortedCharactersCollection().size();
  }
  if (isOn) {
    ViewModel->CheckNoResults(found);
  } else {
    ViewModel->CleanFilters();
    ViewModel->SetNoResults(false);
  }
  ViewModel->RefreshCurrentListedFilters();
  UpdateGrayedOutFilters();
}

void Manager::AddOrRemoveFilter(bool add, const std::string& category, const std::string& filter) {
  if (add) {
    Applied()[category].insert(filter);
  } else {
    Applied()[category].erase(filter);
  }
  ViewModel->AddOrRemoveFilter(add, category, filter);
  ApplyFilters();
}

void Manager::ShowAll() {
  Applied().clear();
  ViewModel->UncheckAllFilters();
  ApplyFilters();
  ViewModel->RefreshButtonLabel();
}

void Manager::RefreshCollectionFilters() {
  _collectionFacade->RefreshCacheFilterSets();
  Applied().clear();
  _collectionFacade->OnFiltersRefresh.Raise();
  ViewModel->UncheckAllFilters();
}

void Manager::VerifyFilterReapplication() {
  if (!_isTeamSelect && std::exchange(_collectionFacade->ShouldReapplyFilters, false)) ApplyFilters();
}

// ---- What the panel asks

// A selected one can always be taken back.
void Manager::UpdateGrayedOutFilters() {
  _grayedOutFilters.clear();
  const auto useful = Sets().GetUsefulValues(Candidates(), CurrentAppliedFilters());
  const auto& categories = Sets().Categories();
  for (size_t place = 0; place < categories.size(); ++place) {
    auto selected = CurrentAppliedFilters().find(categories[place].Id);
    for (const std::string& value : categories[place].Values) {
      const bool isSelected = selected != CurrentAppliedFilters().end() && selected->second.contains(value);
      const bool isPlaceholder = value.starts_with(RosterFilterSets::EMPTY_SPACE_IDENTIFIER);
      if (!isSelected && !isPlaceholder && !useful.contains(value)) _grayedOutFilters.insert(value);
    }
    ViewModel->UpdateGrayedOutFilters(place, _grayedOutFilters);
  }
}

size_t Manager::GetFilterAmountInCategory(const std::string& category) const {
  auto filters = CurrentAppliedFilters().find(category);
  return filters == CurrentAppliedFilters().end() ? 0 : filters->second.size();
}
size_t Manager::GetTotalFilterAmount() const {
  size_t all = 0;
  for (const auto& [category, filters] : CurrentAppliedFilters()) all += filters.size();
  return all;
}
size_t Manager::GetCategoryViewModelsCount() const { return Sets().Categories().size(); }

}  // namespace Quib
