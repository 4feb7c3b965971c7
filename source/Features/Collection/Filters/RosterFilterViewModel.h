#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct ScrollView;
struct UiRect;
}  // namespace Engine

namespace Quib {

class RosterFilterCategoryViewModel;
class RosterFilterManager;

// A row of the panel: a filter, or the title of a category.
struct FilterElementContext {
  std::string Category, FilterId;  // an empty FilterId: a title
  std::string LocalizedId;         // in the player's language
  bool IsCategoryTitle() const { return FilterId.empty(); }
};

// The panel in which the player chooses filters, and the button that opens it. The RosterFilterManager on the same
// object applies them.
class RosterFilterViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<FilterElementContext>>> Filters;
  PropertyBinding<bool> FilterOverlay;  // the panel is open
  PropertyBinding<bool> AllToggle, NoResultsPanel, CurrentFiltersPanel, ShowFeaturedCategory;
  PropertyBinding<std::string> ButtonLabel, CurrentFiltersLabel, NoResultsLabel;
  Engine::Event<> OnFiltersChanged;  // the selection has changed, or the filters to choose from

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void ToggleShowFilters();
  void OnShowAllClick();

  // ---- For the manager

  void Setup();  // updates the list of filters
  void Refresh();
  void TrackFilters() const;

  // ---- For the panel's parts

  RosterFilterManager& Manager() const;
  void ScrollToCategory(const std::string& category);

 private:
  void BeginTutorial();
  void SetOverlay(bool isOpen);
  void OnScrollValueChanged(Engine::Vector2 position);
  void HighlightCategory(size_t category);
  float PositionOf(size_t category, float spacing) const;

  Engine::Ref<RosterFilterManager> _manager;
  Engine::Ref<Engine::UiRect> FilterOptionElement;  // a row
  Engine::Ref<Engine::ScrollView> FiltersScrollRect;
  std::vector<Engine::Ref<RosterFilterCategoryViewModel>> _categories;
  std::vector<size_t> _titleIndexes;  // of each category, in Filters
  // In the order in which the player has selected them.
  std::vector<std::shared_ptr<FilterElementContext>> _activeFilters;
  DESCRIBED(RosterFilterViewModel)
};

// The button that leads to the filters of a category.
class RosterFilterCategoryViewModel : public ViewModel {
 public:
  PropertyBinding<bool> Indicator;  // at least one of them is selected
  PropertyBinding<std::string> Label;
  PropertyBinding<Engine::Color> TextHighlight, IconHighlight;

  const std::string& Category() const { return FilterCategory; }
  void SetHighlight(bool isInView);
  void RequestScrollToCategory();

 private:
  std::string FilterCategory;
  Engine::Color CategoryActiveColor, IconInactiveColor, TextInactiveColor;
  DESCRIBED(RosterFilterCategoryViewModel)
};

}  // namespace Quib
