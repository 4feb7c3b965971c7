#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Alliance/Profile/AllianceLeaderboardItemViewModel.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

// The best alliances of the world or of the player's country, on one page for both tabs.
class AllianceLeaderboardViewModel : public TabElementViewModel {
 public:
  using List = std::vector<std::shared_ptr<AllianceLeaderboardItemInfo>>;
  PropertyBinding<List> LeaderboardList;
  PropertyBinding<bool> IsPlayerInTopList;  // false: the player's alliance has its own row below the list
  PropertyBinding<bool> IsLoadingLeaderboard, NoAllianceList, Rank1Active, Rank2Active, Rank3Active;

  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;  // the tab
  void OnTabUnselected() override { _latestResponse.Forget(); }

 private:
  void ShowLeaderboard(const List& alliances, const std::shared_ptr<AllianceLeaderboardItemInfo>& own);
  void ShowPodium(const List& alliances);

  Engine::Ref<AllianceLeaderboardItemViewModel> _first, _second, _third, _own;
  LatestResponse _latestResponse;
  DESCRIBED(AllianceLeaderboardViewModel)
};

}  // namespace Quib
