#include "source/Features/Home/Houses/HomeScreenArenaItem.h"

#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"

namespace Quib {

DESCRIBE(HomeScreenArenaItem, HomeScreenLeagueItem);

PlayerFeatureType HomeScreenArenaItem::GetFeatureType() const { return PlayerFeatureType::ArenaTournaments; }
float HomeScreenArenaItem::GetProgress(int32_t trophies, const LeaderboardLeagueInfo&,
                                       const LeaderboardLeagueInfo* next) const {
  return next ? GetShare(trophies, 0, next->MinRankTrophies) : 1;
}

}  // namespace Quib
