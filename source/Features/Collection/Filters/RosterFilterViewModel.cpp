#include "source/Features/Collection/Filters/RosterFilterViewModel.h"

#include <algorithm>

#include "engine/ui/ScrollView.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextOrder.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Collection/Filters/RosterFilterManager.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Row = std::shared_ptr<FilterElementContext>;
using Rows = std::vector<Row>;

DESCRIBE(RosterFilterViewModel, InitializableViewModel, Filters, FilterOverlay, AllToggle, NoResultsPanel,
         CurrentFiltersPanel, ShowFeaturedCategory, ButtonLabel, CurrentFiltersLabel, NoResultsLabel,
         FilterOptionElement, FiltersScrollRect, ToggleShowFilters, OnShowAllClick);
DESCRIBE(RosterFilterCategoryViewModel, ViewModel, Indicator, Label, TextHighlight, IconHighlight, FilterCategory,
         CategoryActiveColor, IconInactiveColor, TextInactiveColor, RequestScrollToCategory);

void RosterFilterViewModel::Initialize() {
  _manager = Owner().Find<RosterFilterManager>();
  for (auto* category : Owner().FindAllBelow<RosterFilterCategoryViewModel>(true)) _categories.emplace_back(category);
  _manager->Initialize(*this);
}

RosterFilterManager& RosterFilterViewModel::Manager() const { return *_manager; }

// ---- Shown and hidden

void RosterFilterViewModel::OnShow() {
  InitializableViewModel::OnShow();
  FiltersScrollRect->Changed.Add(Engine::Bind<&RosterFilterViewModel::OnScrollValueChanged>(this));
  const auto liveOps = The<LiveOpsEventFacade>();
  ShowFeaturedCategory = liveOps->ShowFeaturedCategories();
  if (ShowFeaturedCategory && std::exchange(liveOps->MustUpdateFilters, false)) _manager->RefreshCollectionFilters();
  if (!TutorialStatus::IsCompleted()) return BeginTutorial();
  _manager->VerifyFilterReapplication();
  _manager->UpdateGrayedOutFilters();
}

void RosterFilterViewModel::OnHide() {
  FiltersScrollRect->Changed.Remove(Engine::Bind<&RosterFilterViewModel::OnScrollValueChanged>(this));
  if (!TutorialStatus::IsCompleted()) OnShowAllClick();
  InitializableViewModel::OnHide();
}

// Removes all filters, because a lesson may mark any character. In some steps the player has to find a certain one, so
// filters hide most others.
void RosterFilterViewModel::BeginTutorial() {
  The<CollectionFacade>()->SelectRegion("");
  OnShowAllClick();
  const auto step = The<TutorialFacade>()->CurrentStepEntry();
  if (step && (step->Key == 148 || step->Key == 140)) {
    _manager->AddOrRemoveFilter(true, RosterFilterSets::FAMILY_CATEGORY, "base_character_tibbo_fennet");
    _manager->AddOrRemoveFilter(true, RosterFilterSets::REGION_CATEGORY, "group_region_forest");
  }
  SetOverlay(false);
}

void RosterFilterViewModel::SetOverlay(bool isOpen) {
  FilterOverlay = isOpen;
  Morvent::MessageRouter::RaiseMessage(RosterFilterToggleMessage{isOpen});
}
void RosterFilterViewModel::ToggleShowFilters() {
  _manager->UpdateGrayedOutFilters();
  SetOverlay(!FilterOverlay);
  if (FilterOverlay) Filters.ForceBindingNotification();
}
void RosterFilterViewModel::OnShowAllClick() { _manager->ShowAll(); }

// ---- The list

// Sorted by the text that the player reads; values that only fill a place come last.
static Rows ListFilters(const RosterFilterSets::Category& category) {
  Rows rows;
  for (const std::string& value : category.Values) {
    rows.push_back(std::make_shared<FilterElementContext>(category.Id, value, Localized(value)));
  }
  std::ranges::stable_sort(rows, {}, [](const Row& row) {
    const bool isPlaceholder = row->LocalizedId.starts_with(RosterFilterSets::EMPTY_SPACE_IDENTIFIER);
    return std::pair(isPlaceholder, isPlaceholder ? "" : TextOrder::KeyOf(row->LocalizedId));
  });
  return rows;
}

void RosterFilterViewModel::Setup() {
  Rows rows;
  _titleIndexes.clear();
  for (const auto& category : _manager->GetCategories()) {
    _titleIndexes.push_back(rows.size());
    if (category.Values.empty()) continue;
    rows.push_back(
        std::make_shared<FilterElementContext>(category.Id, "", Localized("roster_filter_cat_" + category.Id)));
    std::ranges::copy(ListFilters(category), std::back_inserter(rows));
  }
  for (const auto& category : _categories) category->Label = Localized("roster_filter_cat_" + category->Category());
  Filters = std::move(rows);
  _activeFilters.clear();
  HighlightCategory(0);
}

void RosterFilterViewModel::Refresh() {
  const auto isOn = [this](const Row& row) { return _manager->IsApplied(row->Category, row->FilterId); };
  std::erase_if(_activeFilters, std::not_fn(isOn));
  for (const Row& row : Filters.Value()) {
    if (isOn(row) && std::ranges::find(_activeFilters, row) == _activeFilters.end()) _activeFilters.push_back(row);
  }
  std::string names;
  for (const Row& row : _activeFilters) names += (names.empty() ? "" : ", ") + row->LocalizedId;
  CurrentFiltersPanel = !names.empty();
  CurrentFiltersLabel = names;
  AllToggle = _activeFilters.empty();
  ButtonLabel = Localized(_activeFilters.empty() ? "roster_filter_button_off" : "roster_filter_button_on");
  NoResultsLabel =
      Localized(_manager->HasTeamRestrictions() ? "roster_filter_no_results_requirements" : "roster_filter_no_results");
  for (const auto& category : _categories) {
    category->Indicator = _manager->GetFilterAmountInCategory(category->Category()) > 0;
  }
  OnFiltersChanged.Raise();
}

void RosterFilterViewModel::TrackFilters() const {
  std::string ids;
  for (const Row& row : _activeFilters) ids += (ids.empty() ? "" : ", ") + row->FilterId;
  AnalyticsManager::Instance().TrackRosterFilterInteraction(ids, CollectionStates::COLLECTION);
}

// ---- Scrolling

// Returns the scroll position at which the category is visible, even for the last ones, whose titles can't reach the
// top.
float RosterFilterViewModel::PositionOf(size_t category, float spacing) const {
  const float content = std::max(FiltersScrollRect->Content->Size().Y, 1.0f);
  return 1 - FilterOptionElement->Size().Y * float(_titleIndexes[category]) / content + spacing;
}

void RosterFilterViewModel::ScrollToCategory(const std::string& category) {
  const auto found = std::ranges::find(_manager->GetCategories(), category, &RosterFilterSets::Category::Id);
  const size_t place = size_t(found - _manager->GetCategories().begin());
  if (place >= _titleIndexes.size()) return;
  FiltersScrollRect->Stop();
  FiltersScrollRect->SetPlace({0, PositionOf(place, 0)});
}

void RosterFilterViewModel::OnScrollValueChanged(Engine::Vector2 position) {
  static constexpr float spacing = 0.001f;
  for (size_t category = 0; category < _titleIndexes.size(); ++category) {
    const bool isLast = category + 1 == _titleIndexes.size();
    if (position.Y > PositionOf(category, spacing) || (!isLast && position.Y <= PositionOf(category + 1, spacing)))
      continue;
    return HighlightCategory(category);
  }
}

void RosterFilterViewModel::HighlightCategory(size_t category) {
  const auto& all = _manager->GetCategories();
  for (const auto& one : _categories) one->SetHighlight(category < all.size() && one->Category() == all[category].Id);
}

void RosterFilterCategoryViewModel::SetHighlight(bool isInView) {
  TextHighlight = isInView ? CategoryActiveColor : TextInactiveColor;
  IconHighlight = isInView ? CategoryActiveColor : IconInactiveColor;
}
void RosterFilterCategoryViewModel::RequestScrollToCategory() {
  Owner().FindAbove<RosterFilterViewModel>()->ScrollToCategory(FilterCategory);
}

}  // namespace Quib
