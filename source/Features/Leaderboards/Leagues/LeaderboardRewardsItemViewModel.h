#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Leaderboards/LeaderboardRecords.h"
#include "source/Features/Rewards/RewardHelper.h"

namespace Quib {

// What a league pays, as a card shows it.
struct LeaderboardRewardItemContext {
  LeaderboardReward Reward;
  bool IsPlayerLeagueSelected = false;  // the league is the player's own
  std::string LeagueId, LeaderboardId;
};

// The rewards of a league: for its places at each payout, for reaching it, or at the end of the season.
class LeaderboardRewardsItemViewModel : public ViewModel {
 public:
  PropertyBinding<RewardHelper::Drops> RewardsListBinding;
  PropertyBinding<bool> NoRewardsToDisplay;  // the player has already received them
  // The card is for a range of places; the player's place is among them.
  PropertyBinding<bool> IsRewardsRangeCard, IsHighlightedBinding;
  PropertyBinding<std::string> RankRangeText, MyRankRangeText;  // "4 - 10"; the same in a phrase
  PropertyBinding<std::string> RewardRibbonLocKey;              // only for cards without a range, like the colour
  PropertyBinding<Engine::Color> RewardRibbonColor;

  void SetData(const Engine::Any& data) override;  // a LeaderboardRewardItemContext
  void OnBeforeSelectLeague() { ClearBindings(); }

 private:
  void ShowRange(const LeaderboardRewardItemContext& context);
  void ShowOnce(const LeaderboardRewardItemContext& context);

  Engine::Color _promotionRibbonColor{1, 1, 1, 1}, _endOfSeasonRibbonColor{1, 1, 1, 1};
  DESCRIBED(LeaderboardRewardsItemViewModel)
};

}  // namespace Quib
