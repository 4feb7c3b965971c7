#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Collection/RosterFilterSets.h"

namespace Quib {

class CollectionFacade;
class RosterFilterViewModel;
class TeamSelectionFacade;
struct CollectionReordered;

// Filters the collection, or the characters that can be chosen for a team, by what the player selects in its panel.
class RosterFilterManager : public Engine::Component {
 public:
  using Selection = RosterFilterSets::Selection;
  using Categories = std::vector<RosterFilterSets::Category>;

  void HandleEnable() override;
  void Initialize(RosterFilterViewModel& panel);  // once
  // The manager of the screen on which the player last chose characters, for a team or for the missions.
  static Engine::Ref<RosterFilterManager> Instance() { return _instance; }
  bool IsTeamSelect() const { return _isTeamSelect; }
  bool HasTeamRestrictions() const;  // the team that is being chosen has restrictions

  // The selection of the collection lasts until the game ends.
  const Selection& CurrentAppliedFilters() const;
  const Categories& GetCategories() const { return Sets().Categories(); }
  // Ignores a filter that doesn't exist.
  void AddOrRemoveFilter(bool add, const std::string& category, const std::string& filter);
  void ShowAll();
  void RefreshCollectionFilters();   // called when other events have begun
  void VerifyFilterReapplication();  // called when a character may have been unlocked
  void UpdateGrayedOutFilters();
  bool ShouldGrayOutFilter(const std::string& filter) const {  // with the filter no character would be left
    return _grayedOutFilters.contains(filter);
  }
  bool IsApplied(const std::string& category, const std::string& filter) const;
  size_t GetFilterAmountInCategory(const std::string& category) const;  // counts existing filters only
  size_t GetTotalFilterAmount() const;

 private:
  void HandleFiltersRefresh();
  void HandleReordered(const CollectionReordered&);
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ApplyFilters();
  void ShowResults(size_t found);
  Selection& Applied();
  const RosterFilterSets& Sets() const;
  RosterFilterSets::Characters Candidates() const;

  static inline Engine::Ref<RosterFilterManager> _instance;

  bool _isTeamSelect = false;
  Selection _teamFilters;
  std::set<std::string> _grayedOutFilters;
  Engine::Ref<RosterFilterViewModel> _panel;
  Engine::Ref<CollectionFacade> _collectionFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  DESCRIBED(RosterFilterManager)
};

}  // namespace Quib
