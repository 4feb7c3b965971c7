#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Collection/RosterFilterSets.h"

namespace Quib {

class CollectionFacade;
class RosterFilterViewModel;
class TeamSelectionFacade;

// Filters the collection, or the characters that can be chosen for a team, by what the player selects in its panel.
class RosterFilterManager : public Engine::Component {
 public:
  using Selection = RosterFilterSets::Selection;

  Engine::Ref<RosterFilterViewModel> ViewModel;

  void HandleCreation() override;
  void Initialize();                                                        // once the panel is there
  static Engine::Ref<RosterFilterManager> Instance() { return _instance; }  // the manager for teams
  bool IsTeamSelect() const { return _isTeamSelect; }

  // What the player selects in the collection stays until the game ends.
  const Selection& CurrentAppliedFilters() const;
  void AddOrRemoveFilter(bool add, const std::string& category, const std::string& filter);
  void ShowAll();
  void RefreshCollectionFilters();   // there are other events
  void VerifyFilterReapplication();  // a character may have been unlocked
  void UpdateGrayedOutFilters();
  bool ShouldGrayOutFilter(const std::string& filter) const {  // the filter would leave nobody
    return _grayedOutFilters.contains(filter);
  }
  size_t GetFilterAmountInCategory(const std::string& category) const;
  size_t GetTotalFilterAmount() const;
  size_t GetCategoryViewModelsCount() const;

 private:
  void HandleFiltersRefresh();
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void Setup();
  void ApplyFilters();
  Selection& Applied();
  const RosterFilterSets& Sets() const;
  RosterFilterSets::Characters Candidates() const;

  static inline Engine::Ref<RosterFilterManager> _instance;

  bool _isTeamSelect = false, _isInitialized = false;
  Selection _teamFilters;
  std::set<std::string> _grayedOutFilters;
  Engine::Ref<CollectionFacade> _collectionFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  DESCRIBED(RosterFilterManager)
};

}  // namespace Quib
