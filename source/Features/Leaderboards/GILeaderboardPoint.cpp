#include "source/Features/Leaderboards/GILeaderboardPoint.h"

#include "source/Common/Util/CollectionExtensions.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"

namespace Quib {

std::string GILeaderboardPoint::GetEventTitleLocalizationKey(const EventLeaderboardFacade& leaderboards) const {
  const auto leaderboard = leaderboards.GetEventLeaderboardInfo(Id());
  if (!leaderboard || !leaderboard->Config) return "";
  const auto& leagues = leaderboard->Config->Leagues;
  const auto league = size_t(leaderboard->Competitor.League);
  return league < leagues.size() ? leagues[league].NameLocKey : "";
}

int32_t GILeaderboardPoint::GetCompetitorScore(const EventLeaderboardFacade& leaderboards) const {
  const auto leaderboard = leaderboards.GetEventLeaderboardInfo(Id());
  return leaderboard ? leaderboard->Competitor.Score : -1;
}

}  // namespace Quib
