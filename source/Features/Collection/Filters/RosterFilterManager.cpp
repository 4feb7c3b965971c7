#include "source/Features/Collection/Filters/RosterFilterManager.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Collection/Filters/RosterFilterViewModel.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RosterFilterManager, Engine::Component, _isTeamSelect);

void RosterFilterManager::HandleEnable() {
  if (_isTeamSelect) _instance = *this;
}

void RosterFilterManager::Initialize(RosterFilterViewModel& panel) {
  if (_panel) return;
  _panel = panel;
  _collectionFacade = The<CollectionFacade>();
  _teamSelectionFacade = The<TeamSelectionFacade>();
  _collectionFacade->OnFiltersRefresh.Add(Engine::Bind<&RosterFilterManager::HandleFiltersRefresh>(this));
  if (_isTeamSelect) {
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        Engine::Bind<&RosterFilterManager::HandleViewState>(this));
  } else {
    Morvent::MessageRouter::AddListener<CollectionReordered>(Engine::Bind<&RosterFilterManager::HandleReordered>(this));
  }
  _panel->Setup();
  UpdateGrayedOutFilters();
}

void RosterFilterManager::HandleFiltersRefresh() {
  // The player is choosing on another screen now.
  if (_isTeamSelect && _instance != Engine::Ref<RosterFilterManager>(this)) return;
  _panel->Setup();
  ApplyFilters();
}
void RosterFilterManager::HandleViewState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next == TeamsStates::CHARACTER_SELECTION_POPUP) HandleFiltersRefresh();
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
                       : _collectionFacade->GetCollectionList(_collectionFacade->Region());
}
bool RosterFilterManager::HasTeamRestrictions() const {
  const auto& context = _teamSelectionFacade->CurrentContext();
  return _isTeamSelect && context && context->Restrictions;
}

// ---- Filtering

void RosterFilterManager::ApplyFilters() {
  if (!_isTeamSelect) return _collectionFacade->ApplyFilters();  // which notifies the screens of the new list
  std::optional<RosterFilterSets::Characters> characters;
  if (GetTotalFilterAmount() > 0) characters = Sets().Filter(Candidates(), _teamFilters);
  const size_t found = characters ? characters->size() : Candidates().size();
  _teamSelectionFacade->CurrentStrategy().ApplyFilter(std::move(characters));
  ShowResults(found);
}
void RosterFilterManager::HandleReordered(const CollectionReordered&) {
  ShowResults(_collectionFacade->SortedCharactersCollection().size());
}
void RosterFilterManager::ShowResults(size_t found) {
  _panel->NoResultsPanel = found == 0 && GetTotalFilterAmount() > 0;
  UpdateGrayedOutFilters();
}

void RosterFilterManager::AddOrRemoveFilter(bool add, const std::string& category, const std::string& filter) {
  if (!Sets().Has(category, filter)) return;
  if (add) {
    Applied()[category].insert(filter);
  } else {
    Applied()[category].erase(filter);
  }
  ApplyFilters();
  _panel->TrackFilters();
}

void RosterFilterManager::ShowAll() {
  Applied().clear();
  ApplyFilters();
}

void RosterFilterManager::RefreshCollectionFilters() {
  _collectionFacade->RefreshCacheFilterSets();
  Applied().clear();
  _collectionFacade->OnFiltersRefresh.Raise();
}

void RosterFilterManager::VerifyFilterReapplication() {
  if (!_isTeamSelect && std::exchange(_collectionFacade->ShouldReapplyFilters, false)) ApplyFilters();
}

// ---- For the panel

// A selected filter is never greyed out, so that the player can remove it.
void RosterFilterManager::UpdateGrayedOutFilters() {
  _grayedOutFilters.clear();
  const auto useful = Sets().GetUsefulValues(Candidates(), CurrentAppliedFilters());
  for (const auto& [category, values] : GetCategories()) {
    for (const std::string& value : values) {
      const bool isPlaceholder = value.starts_with(RosterFilterSets::EMPTY_SPACE_IDENTIFIER);
      if (!IsApplied(category, value) && !isPlaceholder && !useful.contains(value)) _grayedOutFilters.insert(value);
    }
  }
  _panel->Refresh();
}

bool RosterFilterManager::IsApplied(const std::string& category, const std::string& filter) const {
  const auto filters = CurrentAppliedFilters().find(category);
  return filters != CurrentAppliedFilters().end() && filters->second.contains(filter);
}
size_t RosterFilterManager::GetFilterAmountInCategory(const std::string& category) const {
  const auto filters = CurrentAppliedFilters().find(category);
  if (filters == CurrentAppliedFilters().end()) return 0;
  return size_t(
      std::ranges::count_if(filters->second, [&](const auto& filter) { return Sets().Has(category, filter); }));
}
size_t RosterFilterManager::GetTotalFilterAmount() const {
  size_t all = 0;
  for (const auto& [category, filters] : CurrentAppliedFilters()) all += GetFilterAmountInCategory(category);
  return all;
}

}  // namespace Quib
