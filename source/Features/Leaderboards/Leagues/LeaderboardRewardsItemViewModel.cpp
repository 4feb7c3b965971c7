#include "source/Features/Leaderboards/Leagues/LeaderboardRewardsItemViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LeaderboardRewardsItemViewModel, ViewModel, RewardsListBinding, NoRewardsToDisplay, IsRewardsRangeCard,
         IsHighlightedBinding, RankRangeText, MyRankRangeText, RewardRibbonLocKey, RewardRibbonColor,
         _promotionRibbonColor, _endOfSeasonRibbonColor);

void LeaderboardRewardsItemViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<LeaderboardRewardItemContext>();
  if (!context) return;
  const bool isRange = context->Reward.LeaderboardRewardType == ELeaderboardRewardType::Range;
  IsRewardsRangeCard = isRange;
  isRange ? ShowRange(*context) : ShowOnce(*context);
  RewardHelper::Drops drops;
  if (!NoRewardsToDisplay && context->Reward.Reward) {
    RewardHelper::PopulateRewardsList(*context->Reward.Reward, drops);
  }
  RewardsListBinding = drops;
}

static std::string TextOf(const LeaderboardReward& range) {
  const auto [top, bottom] = std::pair(range.TopPosition, range.BottomPosition);
  if (top == bottom) return std::to_string(top);
  return bottom < 0 ? std::to_string(top) + "+" : std::to_string(top) + " - " + std::to_string(bottom);
}

void LeaderboardRewardsItemViewModel::ShowRange(const LeaderboardRewardItemContext& context) {
  NoRewardsToDisplay = false;
  RankRangeText = TextOf(context.Reward);
  MyRankRangeText = Localized("leaderboard_panel_rank", RankRangeText.Value());
  IsHighlightedBinding = The<LeaderboardFacade>()->IsPlayerInsideRange(context.LeaderboardId, context.Reward,
                                                                       context.IsPlayerLeagueSelected);
}

void LeaderboardRewardsItemViewModel::ShowOnce(const LeaderboardRewardItemContext& context) {
  const bool isPromotion = context.Reward.LeaderboardRewardType == ELeaderboardRewardType::Promotion;
  const bool hasBeenThere = context.IsPlayerLeagueSelected ||
                            The<LeaderboardFacade>()->HasPlayerBeenPromotedTo(context.LeaderboardId, context.LeagueId);
  NoRewardsToDisplay = isPromotion && hasBeenThere;
  IsHighlightedBinding = false;
  RewardRibbonLocKey = context.Reward.LeaderboardTypeLocKey;
  RewardRibbonColor = isPromotion ? _promotionRibbonColor : _endOfSeasonRibbonColor;
}

}  // namespace Quib
