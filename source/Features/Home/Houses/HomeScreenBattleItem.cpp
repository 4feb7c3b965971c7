#include "source/Features/Home/Houses/HomeScreenBattleItem.h"

#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"

namespace Quib {

DESCRIBE(HomeScreenBattleItem, HomeScreenLeagueItem);

PlayerFeatureType HomeScreenBattleItem::GetFeatureType() const { return PlayerFeatureType::Leaderboards; }
float HomeScreenBattleItem::GetProgress(int32_t trophies, const LeaderboardLeagueInfo& league,
                                        const LeaderboardLeagueInfo* next) const {
  return next ? GetShare(trophies, league.MinRankTrophies, next->MinRankTrophies) : 0;
}

}  // namespace Quib
