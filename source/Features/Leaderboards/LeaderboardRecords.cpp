#include "source/Features/Leaderboards/LeaderboardRecords.h"

#include <fmt/format.h>

namespace Quib {

std::string PromotionLeagueInfo::ToString() const {
  return fmt::format("PromotionLeagueInfo [CurrentLeagueIndex:{}/ MaxLeagueIndex:{}]", CurrentLeagueIndex,
                     MaxLeagueIndex);
}
std::string CheckPromotionResponse::ToString() const {
  return "CheckPromotionResponse [Previous:" + Previous.ToString() + "/ Current:" + Current.ToString() + "]";
}

}  // namespace Quib
