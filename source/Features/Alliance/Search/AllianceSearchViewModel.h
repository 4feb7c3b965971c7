/*
 * Declares the search page, whose state is emptied when its tab is selected and whose pending
 * response is dropped when the tab is left.
 */
#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Alliance/Search/AlliancePage.h"

namespace Quib {

struct SearchAllianceResult;

// Finds alliances by a part of their names, and shows all about the one that the player selects.
class AllianceSearchViewModel : public AlliancePage {
 public:
  using Alliances = std::vector<std::shared_ptr<SearchAllianceResult>>;
  PropertyBinding<std::string> Query;
  // After Clear the details are hidden although NoAlliancesFound is false: nothing has been
  // searched for yet.
  PropertyBinding<bool> IsLoadingAlliancesList, NoAlliancesFound, HideRowDetails;
  PropertyBinding<Alliances> SearchAllianceList;

  void HandleCreation() override;
  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any&) override { Clear(); }
  void OnTabUnselected() override { _latestResponse.Forget(); }
  // Called by the details beside the list when a reload shows that the alliance no longer exists.
  void Remove(const std::shared_ptr<SearchAllianceResult>& gone) override;
  void SearchAlliancesClick();

 private:
  void HandleStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                             const Engine::Any& context);
  void Clear();
  void Show(Alliances found);

  LatestResponse _latestResponse;
  DESCRIBED(AllianceSearchViewModel)
};

}  // namespace Quib
