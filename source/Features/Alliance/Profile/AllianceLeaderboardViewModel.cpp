#include "source/Features/Alliance/Profile/AllianceLeaderboardViewModel.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceLeaderboardViewModel, TabElementViewModel, LeaderboardList, IsPlayerInTopList, IsLoadingLeaderboard,
         NoAllianceList, Rank1Active, Rank2Active, Rank3Active, _first, _second, _third, _own);

int32_t AllianceLeaderboardViewModel::GetTabId() const {
  return int32_t(EAllianceJoinerTab::TopGlobal) | int32_t(EAllianceJoinerTab::TopLocal);
}

void AllianceLeaderboardViewModel::OnTabSelected(const Engine::Any& context) {
  const bool isGlobal = EAllianceJoinerTab(context.ToInt()) == EAllianceJoinerTab::TopGlobal;
  ShowPodium({});
  LeaderboardList = List();
  NoAllianceList = false;
  IsPlayerInTopList = true;
  const auto alliances = The<AllianceFacade>();
  alliances->GetAllianceLeaderboard(
      isGlobal, _latestResponse.MakeCallback(
                    [this, alliances, isGlobal, wheel = GuardFlag(IsLoadingLeaderboard)](const List& list) {
                      ShowLeaderboard(list, alliances->GetOwnAlliancePosition(isGlobal));
                    }));
}

void AllianceLeaderboardViewModel::ShowLeaderboard(const List& alliances,
                                                   const std::shared_ptr<AllianceLeaderboardItemInfo>& own) {
  NoAllianceList = alliances.empty();
  ShowPodium(alliances);
  IsPlayerInTopList = !own || int32_t(alliances.size()) >= own->RankPosition;
  if (!IsPlayerInTopList) {
    own->IsOutOfLeaderboardRange = true;
    _own->SetData(own);
  }
  LeaderboardList = alliances;
}

void AllianceLeaderboardViewModel::ShowPodium(const List& alliances) {
  const std::pair<PropertyBinding<bool>&, AllianceLeaderboardItemViewModel&> places[] = {
      {Rank1Active, *_first}, {Rank2Active, *_second}, {Rank3Active, *_third}};
  for (size_t i = 0; i < std::size(places); ++i) {
    places[i].first = i < alliances.size();
    if (i < alliances.size()) places[i].second.SetData(alliances[i]);
  }
}

}  // namespace Quib
