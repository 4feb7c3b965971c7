#include "source/Features/Arena/Info/ArenaInfoTabRewards.h"

#include <algorithm>

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaInfoTabRewards, ArenaInfoTab, RewardItems, ShowRewardsLoadingWheel, UsesRewardsPerLeague,
         EnablePreviousLeagueButton, EnableNextLeagueButton, EnableMyLeagueButton, EnableTopLeagueButton,
         EnableLeaderboardPalette, LeaderboardPalette, LeagueTitle, LeagueNumber, LoadMyLeague, LoadTopLeague,
         LoadNextLeague, LoadPreviousLeague);

static int32_t PlayerRankIn(const ArenaTournamentInfo& tournament) {
  if (!tournament.Leaderboard) return 0;
  const auto& competitors = tournament.Leaderboard->Competitors();
  const auto own =
      std::ranges::find_if(competitors, [](const auto& competitor) { return competitor->IsCurrentPlayer(); });
  return own == competitors.end() ? 0 : int32_t(own - competitors.begin()) + 1;
}

void ArenaInfoTabRewards::ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  _arenaTournamentInfo = tournament;
  _myRank = PlayerRankIn(*tournament);
  _leaderboardId = The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::ArenaTournaments);
  UsesRewardsPerLeague = tournament->UsesRewardsPerLeague();
  if (UsesRewardsPerLeague) return LoadMyLeague();
  _selectedLeague = nullptr;
  LoadRewards(tournament->RankedRewards);
}

void ArenaInfoTabRewards::OnTabUnselected() { RewardItems.Clear(); }

void ArenaInfoTabRewards::OnDismiss() {
  _ranking.Forget();
  _contents.Forget();
  _leaderboardPalleteLoader.Dispose();
  RewardItems.Clear();
  ShowRewardsLoadingWheel = false;
}

// ---- From one league to the next

void ArenaInfoTabRewards::LoadMyLeague() { LoadLeague(The<LeaderboardFacade>()->GetPlayerLeagueId(_leaderboardId)); }
void ArenaInfoTabRewards::LoadTopLeague() { LoadLeague(The<LeaderboardFacade>()->GetTopLeague(_leaderboardId)); }
void ArenaInfoTabRewards::LoadNextLeague() { LoadLeague(_selectedLeague ? _selectedLeague->NextLeagueId : ""); }
void ArenaInfoTabRewards::LoadPreviousLeague() { LoadLeague(_selectedLeague ? _selectedLeague->PreviousLeagueId : ""); }

void ArenaInfoTabRewards::LoadLeague(const std::string& leagueId) {
  EnableLeaderboardPalette = false;
  RewardItems.Clear();
  _contents.Forget();
  const auto show = [this, wheel = GuardFlag(ShowRewardsLoadingWheel)](const LeaderboardFacade::Ranking& ranking) {
    ShowLeague(*ranking);
  };
  const auto callback = _ranking.MakeCallback(show, [] {});
  The<LeaderboardFacade>()->GetLeagueRankInfo(_leaderboardId, leagueId, callback, callback);
}

void ArenaInfoTabRewards::ShowLeague(const LeaderboardRankingInfo& ranking) {
  const auto leagues = The<LeaderboardFacade>();
  const auto league = leagues->GetLeagueByIndex(_leaderboardId, ranking.LeagueIndex);
  if (!league) return;
  _selectedLeague = league;
  _isMyLeague = ranking.IsCurrentPlayerLeague();
  LoadPalette();
  EnableNextLeagueButton = !league->NextLeagueId.empty();
  EnablePreviousLeagueButton = !league->PreviousLeagueId.empty();
  EnableMyLeagueButton = !_isMyLeague;
  EnableTopLeagueButton = league->LeagueId != leagues->GetTopLeague(_leaderboardId);
  const auto& rewards = _arenaTournamentInfo->RewardsByLeague;
  if (const auto own = rewards.find(league->LeagueId); own != rewards.end()) LoadRewards(own->second);
}

void ArenaInfoTabRewards::LoadPalette() {
  const auto show = [this, league = _selectedLeague](const LeaderboardLeagueAssets& assets, const std::string&) {
    const auto textOf = [&league](std::string_view pattern) {
      return Localized(StringUtils::TryFormat(pattern, league->LeagueNameLocalizationKey));
    };
    LeagueTitle = textOf("leaderboard_banner_{0}");
    LeagueNumber = textOf("leaderboard_banner_number_{0}");
    LeaderboardPalette = assets.Pallete;
    EnableLeaderboardPalette = true;
  };
  LeaderboardFacade::LoadLeaderboardLeagueAssets(_leaderboardPalleteLoader, _selectedLeague, Engine::Bind(this, show));
}

// ---- The league's rewards

// The rewards that are loaded already show at once.
void ArenaInfoTabRewards::LoadRewards(const std::vector<RankedReward>& rewards) {
  std::vector<std::string> hashes;
  for (const RankedReward& reward : rewards) hashes.push_back(reward.RewardHashIdentifier);
  const auto wheel = UsesRewardsPerLeague ? GuardFlag(ShowRewardsLoadingWheel) : nullptr;
  The<ArenaTournamentFacade>()->GetArenaRewardHashInfoList(
      std::move(hashes), _contents.MakeCallback([this, wheel, rewards] { ShowRewards(rewards); }), {});
}

void ArenaInfoTabRewards::ShowRewards(const std::vector<RankedReward>& rewards) {
  const auto mask = The<LeaderboardFacade>()->GetRewardEloItemByFeature(PlayerFeatureType::ArenaTournaments);
  std::vector<ArenaInfoRewardContext> items;
  for (const RankedReward& reward : rewards) {
    auto& item = items.emplace_back();
    The<ArenaTournamentFacade>()->UpdateArenaRewardDropsNonAlloc(item.Rewards, reward.RewardHashIdentifier, true);
    item.RankNumber = reward.RankNumber;
    item.IsHighlighted = reward.RankNumber == _myRank && (!_selectedLeague || _isMyLeague);
    item.ShowMasks = _arenaTournamentInfo->RewardMasks;
    item.MaskItem = mask;
    item.MasksCountInfo = _arenaTournamentInfo->GetArenaMaskCountInfoByRank(reward.RankNumber);
  }
  std::ranges::sort(items, {}, &ArenaInfoRewardContext::RankNumber);
  RewardItems = items;
}

}  // namespace Quib
