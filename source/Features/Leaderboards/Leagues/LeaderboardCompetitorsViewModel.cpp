#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"

#include "engine/core/Time.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"

namespace Quib {

DESCRIBE(LeaderboardCompetitorsViewModel, ViewModel, RemainingPlayerList, TierString, EmptyDescription,
         LowPopulatedDescription, HasPlayers, HasTopPlayersOnly, ShowFourthAndOnPlayers, IsNotEventLowerTier, IsLoading,
         _first, _second, _third, _tierFirst, _tierSecond, _minimumLoadingTime);

void LeaderboardCompetitorsViewModel::ClearState() {
  ShowFourthAndOnPlayers = false;
  OnBeforeSelectLeague();
}
void LeaderboardCompetitorsViewModel::OnBeforeSelectLeague() {
  StartLoading();
  HasPlayers = true;
  HasTopPlayersOnly = false;
}

void LeaderboardCompetitorsViewModel::ShowCompetitiveCompetitors(const Players& players) {
  IsNotEventLowerTier = true;
  Show(players, false);
}
void LeaderboardCompetitorsViewModel::ShowEventLeaderboardCompetitors(
    const std::vector<EventLeaderboardCompetitor>& players, bool isAllianceEvent, int32_t tierIndex) {
  TierString = Localized("leaderboard_panel_tier_bar", tierIndex + 1);
  IsNotEventLowerTier = tierIndex == 0;
  Show(Players(players.begin(), players.end()), isAllianceEvent);  // copied, because rows accept only this type
}

// ---- The ranking

void LeaderboardCompetitorsViewModel::Show(const Players& players, bool areAlliances) {
  const std::string descriptionKey = areAlliances ? "alliance_leaderboard_description" : "leaderboard_description";
  EmptyDescription = Localized("empty_" + descriptionKey);
  LowPopulatedDescription = Localized("low_populated_" + descriptionKey);

  const auto podium = IsNotEventLowerTier ? std::vector{_first, _second, _third} : std::vector{_tierFirst, _tierSecond};
  for (size_t place = 0; place < podium.size(); ++place) {
    if (podium[place]) podium[place]->SetData(place < players.size() ? Engine::Any(players[place]) : Engine::Any());
  }
  HasPlayers = !players.empty();
  HasTopPlayersOnly = HasPlayers && players.size() <= podium.size();
  ShowFourthAndOnPlayers = players.size() > podium.size();
  if (ShowFourthAndOnPlayers) {
    const Players others(players.begin() + int32_t(podium.size()), players.end());
    const auto own = std::ranges::find(others, true, &LeaderboardCompetitorInfo::IsCurrentPlayer);
    RemainingPlayerList = {.Elements = others,
                           .TargetIndex = own == others.end() ? 0 : int32_t(own - others.begin()),
                           .Behavior = ERecyclerListBehavior::CenterAtTargetSmooth};
  }
  _hasResponse = true;
}

// ---- The loading wheel

void LeaderboardCompetitorsViewModel::StartLoading() {
  IsLoading = true;
  _hasResponse = false;
  _loadsUntil = Engine::Time::Now() + _minimumLoadingTime;
}
void LeaderboardCompetitorsViewModel::HandleFrame() {
  if (!_hasResponse || Engine::Time::Now() < _loadsUntil) return;
  _hasResponse = false;
  IsLoading = false;
}

}  // namespace Quib
