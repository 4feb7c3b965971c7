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

void RosterFilterManager::HandleCreation() {
  if (!_isTeamSelect) return;
  if (_instance) {
    Engine::Destroy(Owner());
  } else {
    _instance = *this;
  }
}

void RosterFilterManager::Initialize() {
  if (_isInitialized) return;
  _isInitialized = true;
  auto& locator = Glidan::ServiceFactory::Instance();
  _collectionFacade = locator.Resolve<CollectionFacade>();
  _teamSelectionFacade = locator.Resolve<TeamSelectionFacade>(true);
  Setup();
  _collectionFacade->OnFiltersRefresh.Add(Engine::Bind<&RosterFilterManager::HandleFiltersRefresh>(this));
  if (!_isTeamSelect) return;
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&RosterFilterManager::HandleViewState>(this));
}

void RosterFilterManager::HandleFiltersRefresh() {
  Setup();
  ApplyFilters();
}
void RosterFilterManager::HandleViewState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next == UIStateConstants::CHARACTER_SELECTION_POPUP) HandleFiltersRefresh();
}

// ---- Of the collection, or of the team that is being chosen

RosterFilterManager::Selection& RosterFilterManager::Applied() {
  return _isTeamSelect ? _teamFilters : _collectionFacade->CurrentAppliedFilters;
}
const RosterFilterManager::Selection& RosterFilterManager::CurrentAppliedFilters() const {
  return _isTeamSelect ? _teamFilters : _collectionFacade->CurrentAppliedFilters;
}
const RosterFilterSets& RosterFilterManager::Sets() const {
  return _isTeamSelect ? _teamSelectionFacade->CurrentStrategy().CachedFilterSets()
                       : _collectionFacade->CachedFilterSets;
}
RosterFilterSets::Characters RosterFilterManager::Candidates() const {
  return _isTeamSelect ? _teamSelectionFacade->CurrentStrategy().RestrictedCharacters()
                       : _collectionFacade->GetCollectionList("");
}

// ---- Filtering

void RosterFilterManager::Setup() {
  ViewModel->Setup(*this);
  const auto& categories = Sets().Categories();
  for (size_t place = 0; place < categories.size(); ++place) {
    ViewModel->PopulateCategory(place, categories[place].Values);
  }
  ViewModel->RefreshFiltersList();
  ViewModel->SetCurrentListedFilters(CurrentAppliedFilters());
}

void RosterFilterManager::ApplyFilters() {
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

void RosterFilterManager::AddOrRemoveFilter(bool add, const std::string& category, const std::string& filter) {
  if (add) {
    Applied()[category].insert(filter);
  } else {
    Applied()[category].erase(filter);
  }
  ViewModel->AddOrRemoveFilter(add, category, filter);
  ApplyFilters();
}

void RosterFilterManager::ShowAll() {
  Applied().clear();
  ViewModel->UncheckAllFilters();
  ApplyFilters();
  ViewModel->RefreshButtonLabel();
}

void RosterFilterManager::RefreshCollectionFilters() {
  _collectionFacade->RefreshCacheFilterSets();
  Applied().clear();
  _collectionFacade->OnFiltersRefresh.Raise();
  ViewModel->UncheckAllFilters();
}

void RosterFilterManager::VerifyFilterReapplication() {
  if (!_isTeamSelect && std::exchange(_collectionFacade->ShouldReapplyFilters, false)) ApplyFilters();
}

// ---- What the panel asks

// A selected one can always be taken back.
void RosterFilterManager::UpdateGrayedOutFilters() {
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

size_t RosterFilterManager::GetFilterAmountInCategory(const std::string& category) const {
  auto filters = CurrentAppliedFilters().find(category);
  return filters == CurrentAppliedFilters().end() ? 0 : filters->second.size();
}
size_t RosterFilterManager::GetTotalFilterAmount() const {
  size_t all = 0;
  for (const auto& [category, filters] : CurrentAppliedFilters()) all += filters.size();
  return all;
}
size_t RosterFilterManager::GetCategoryViewModelsCount() const { return Sets().Categories().size(); }

}  // namespace Quib
