#include "source/Features/Arena/ArenaTournamentInfo.h"

#include "engine/core/Error.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentPusherService.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Details = ArenaTournamentBattleInfo::Details;

std::string RankedReward::ToString() const {
  return StringUtils::TryFormat("RankedReward: RewardHashIdentifier = {0} | RankNumber = {1}'", RewardHashIdentifier,
                                RankNumber);
}

std::string ArenaMasksCountInfo::GetMaskCountText() const {
  if (!MaskCountUnknown) return std::to_string(MaskCount);
  return MaskCount == 1 ? "+?" : MaskCount == 0 ? "+0" : "-?";
}

ArenaTournamentInfo::ArenaTournamentInfo(ArenaTournamentConfig config, ArenaTournamentProgress progress)
    : ArenaTournamentConfig(std::move(config)), ArenaTournamentProgress(progress) {
  std::ranges::stable_sort(RankedRewards, {}, &RankedReward::RankNumber);
  std::ranges::stable_sort(Milestones, {}, &ArenaTournamentMilestone::MinScore);
}

void ArenaTournamentInfo::UpdateTournament(const ArenaTournamentProgress& progress) {
  static_cast<ArenaTournamentProgress&>(*this) = progress;
}

// ---- Taking part

static std::string PlayerId() { return AccountSystem::Instance().Owner(); }

Engine::Ref<ArenaTournamentFacade> ArenaTournamentInfo::Facade() const { return The<ArenaTournamentFacade>(); }

void ArenaTournamentInfo::UpdateOrCreateBattleStatus(const std::shared_ptr<ArenaTournamentBattleInfo>& battleInfo) {
  if (BattleInfo && BattleInfo->PoolId == battleInfo->PoolId) {
    CheckIfBattleLogHasChanged(battleInfo->DetailsDictionary);
    return BattleInfo->Update(*battleInfo);
  }
  if (BattleInfo) Leaderboard = nullptr;  // of the former pool; its version can't be compared with the new one's
  BattleInfo = battleInfo;
}

void ArenaTournamentInfo::UpdateBattleDetails(const ArenaTournamentBattleInfo::DetailsByAttacker& details) {
  if (!BattleInfo) return;
  CheckIfBattleLogHasChanged(details);
  BattleInfo->UpdateDetails(details);
}

void ArenaTournamentInfo::UpdateOrCrateLeaderboard(const std::shared_ptr<ArenaTournamentLeaderboard>& leaderboard) {
  if (Leaderboard) {
    Leaderboard->Update(leaderboard->Version(), leaderboard->Competitors());
  } else {
    Leaderboard = leaderboard;
  }
}

void ArenaTournamentInfo::CheckIfBattleLogHasChanged(const ArenaTournamentBattleInfo::DetailsByAttacker& upToDate) {
  HasBattleLogChanged = Facade()->HasBattleLogChanged(BattleInfo->PoolId);
  if (HasBattleLogChanged) return;
  Details before, now;
  BattleInfo->FindDefendedBattlesNonAlloc(PlayerId(), before);
  ArenaTournamentBattleInfo::FindDefendedBattlesNonAlloc(PlayerId(), upToDate, now);
  if (now.size() <= before.size()) return;
  HasBattleLogChanged = true;
  Facade()->AddHasBattleLogChanged(BattleInfo->PoolId);
}

void ArenaTournamentInfo::MarkBattleLogAsSeen() {
  HasBattleLogChanged = false;
  if (BattleInfo) Facade()->RemoveHasBattleLogChanged(BattleInfo->PoolId);
}

void ArenaTournamentInfo::ClearEventDetails() {
  const auto pools = The<ArenaTournamentPusherService>();  // unsubscribes from a pool that is over
  if (pools && BattleInfo) pools->UnsubscribeFromArenaChannel(BattleInfo->PoolId);
  IsClaimed = false;
  BattleInfo = nullptr;
  Leaderboard = nullptr;
  NeedsStatusRefresh = true;
}

int32_t ArenaTournamentInfo::GetNumberOfAttackedBattles() const {
  if (!BattleInfo) return 0;
  if (auto player = Leaderboard ? Leaderboard->GetCompetitorById(PlayerId()) : nullptr) return player->TotalBattlesDone;
  Details attacked;
  BattleInfo->FindAttackedBattlesNonAlloc(PlayerId(), attacked);
  return int32_t(attacked.size());
}

int32_t ArenaTournamentInfo::GetNumberOfAttackedAndDefendedBattles() const {
  if (!BattleInfo) return 0;
  Details attacked, defended;
  BattleInfo->FindAttackedBattlesNonAlloc(PlayerId(), attacked);
  BattleInfo->FindDefendedBattlesNonAlloc(PlayerId(), defended);
  return int32_t(attacked.size() + defended.size());
}

bool ArenaTournamentInfo::IsPlayerElegibleToBattle() const {
  return BattleInfo && GetNumberOfAttackedBattles() < MaxBattlesPerPlayer();
}

bool ArenaTournamentInfo::HasAnyLogAvailable() const {
  return BattleInfo && BattleInfo->DuelState != EDuelState::Waiting &&
         std::ranges::any_of(BattleInfo->DetailsDictionary, [](const auto& battles) {
           return std::ranges::any_of(battles.second, &ArenaTournamentBattleDetail::HasValidScore);
         });
}

int64_t ArenaTournamentInfo::GetNextStateTime() const {
  const bool hasStarted = EventState == ELiveOpsEventState::Started;
  if (EventState == ELiveOpsEventState::Preview) return StartDate;
  if (BattleInfo && hasStarted && BattleInfo->DuelState == EDuelState::BattlesReady) {
    return BattleInfo->GetOnGoingTournamentDuration(SprintDuration);
  }
  const bool isPoolFilling = hasStarted && BattleInfo && BattleInfo->DuelState == EDuelState::Waiting;
  return BattleInfo && !isPoolFilling ? BattleInfo->GetClaimableTournamentDuration(SprintDuration, SprintClaimDuration)
                                      : EventEndDate;
}
float ArenaTournamentInfo::GetRemainingSecondsToChangeState(int64_t serverTime, bool getUnclamped) const {
  const int64_t then = GetNextStateTime();
  return getUnclamped ? TimeDiffHelper::GetDifferenceInSecondsUnclamped(then, serverTime)
                      : TimeDiffHelper::GetDifferenceInSeconds(then, serverTime);
}

bool ArenaTournamentInfo::IsTooLateToClaim(int64_t serverTime) const {
  return BattleInfo && !IsClaimed && BattleInfo->DuelState != EDuelState::Waiting &&
         BattleInfo->GetClaimableTournamentDuration(SprintDuration, SprintClaimDuration) <= serverTime;
}

// ---- Score, rank and rewards

int64_t ArenaTournamentInfo::PlayerScore() const {
  auto player = Leaderboard ? Leaderboard->GetCompetitorById(PlayerId()) : nullptr;
  return player ? player->Score : 0;
}

int32_t ArenaTournamentInfo::GetPlayerRankNumber() const {
  if (!Leaderboard || !BattleInfo || BattleInfo->DuelState == EDuelState::Waiting) return 1;
  const auto& competitors = Leaderboard->Competitors();
  auto player = std::ranges::find_if(competitors, [](const auto& competitor) { return competitor->IsCurrentPlayer(); });
  return player == competitors.end() ? 1 : int32_t(player - competitors.begin()) + 1;
}

const RankedReward* ArenaTournamentInfo::GetRankedRewardAtPosition(const std::vector<RankedReward>& rewards,
                                                                   int32_t rankNumber) {
  auto reward = std::ranges::find(rewards, rankNumber, &RankedReward::RankNumber);
  return reward == rewards.end() ? nullptr : &*reward;
}

const RankedReward* ArenaTournamentInfo::GetRankRewards(const std::string& leagueId, int32_t rankNumber) const {
  if (!UsesRewardsPerLeague()) return GetRankedRewardAtPosition(RankedRewards, rankNumber);
  auto league = RewardsByLeague.find(leagueId);
  return league == RewardsByLeague.end() ? nullptr : GetRankedRewardAtPosition(league->second, rankNumber);
}

const std::vector<RankedReward>* ArenaTournamentInfo::GetPlayerLeagueRewards() const {
  if (!UsesRewardsPerLeague()) return nullptr;
  auto leagues = The<LeaderboardFacade>();
  auto rewards =
      RewardsByLeague.find(leagues->GetPlayerLeagueId(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments)));
  return rewards == RewardsByLeague.end() ? nullptr : &rewards->second;
}

ArenaMasksCountInfo ArenaTournamentInfo::GetArenaMaskCountInfoByRank(int32_t playerRank) const {
  if (!RewardMasks || !UsesRewardsPerLeague()) return {};
  if (BattleInfo && BattleInfo->DuelState != EDuelState::Waiting) {
    auto masks = BattleInfo->PossibleMaskScoresByRank.find(playerRank);
    if (masks == BattleInfo->PossibleMaskScoresByRank.end()) return {};
    return {.MaskCount = masks->second, .ShowMasks = true};
  }
  const auto* rewards = GetPlayerLeagueRewards();
  if (!rewards || rewards->empty()) return {};
  const int32_t half = int32_t(rewards->size() + 1) / 2;  // ranks above the middle win masks, those below lose some
  return {.MaskCount = (playerRank < half) - (playerRank > half), .MaskCountUnknown = true, .ShowMasks = true};
}

bool ArenaTournamentInfo::HasAchievedMilestone(const ArenaTournamentMilestone& milestone) const {
  return PlayerScore() >= milestone.MinScore || AchievedMilestones.contains(milestone.Identifier);
}

std::shared_ptr<Battle::IScoringRule> ArenaTournamentInfo::GetScoringRuleById(const std::string& id) const {
  auto rule = std::ranges::find_if(ScoringRules, [&](const auto& rule) { return rule && rule->Id() == id; });
  return rule == ScoringRules.end() ? nullptr : *rule;
}

bool ArenaTournamentInfo::HasSpecialMechanics() const {
  return ArenaSpecialMechanicsTotem && !ArenaSpecialMechanicsTotem->BattleMechanics.empty();
}

// ---- Texts and pictures

std::string ArenaTournamentInfo::KeyOf(std::string_view role) const {
  auto key = LocalizationKeysMap.find(role);
  return key == LocalizationKeysMap.end() ? "" : key->second;
}

std::string ArenaTournamentInfo::GetTournamentAssetPath(const AssetFacade& assetFacade) const {
  return assetFacade.GetAssetEnginePath(AssetsMap[EAssetType::Model]);
}
std::string ArenaTournamentInfo::GetBackgroundAssetPath(const AssetFacade& assetFacade) const {
  return assetFacade.GetAssetEnginePath(AssetsMap[EAssetType::Background]);
}
std::string ArenaTournamentInfo::GetIconAssetPath(const AssetFacade& assetFacade) const {
  return assetFacade.GetAssetEnginePath(AssetsMap[EAssetType::Icon]);
}

// ---- The stage of a battle

void ArenaTournamentInfo::HandleStageTotemClicked() {
  if (!SpamBlocker::IsSpamFree()) return;
  SpamBlocker::BlockSpam();
  Morvent::UIManager::Instance().ChangeState(
      ArenaStates::ARENA_TOURNAMENT_BATTLE_POPUP,
      ArenaInfoPopupContext{shared_from_this(), EArenaInfoPopupTab::SpecialMechanics});
}

std::string ArenaTournamentInfo::GetEndMatchUIState() const { return ArenaStates::END_MATCH_ARENA; }

[[noreturn]] static void RefuseRewards() {
  throw Engine::NotSupportedError("Arena battles have no rewards of their own.");
}
bool ArenaTournamentInfo::UpdatesTrophies() const { RefuseRewards(); }
bool ArenaTournamentInfo::DeliversRewards() const { RefuseRewards(); }
std::vector<std::string> ArenaTournamentInfo::GetRewardsHashReference(int32_t) const { RefuseRewards(); }

// ---- Orders

bool ArenaTournamentInfoComparer::operator()(const std::shared_ptr<ArenaTournamentInfo>& a,
                                             const std::shared_ptr<ArenaTournamentInfo>& b) const {
  const auto place = [&](const ArenaTournamentInfo& tournament) {
    return std::tuple(Facade.GetState(tournament) == ETournamentState::Preview, !tournament.IsSpecial,
                      tournament.Priority);
  };
  return place(*a) < place(*b);
}

bool ArenaTournamentToastComparer::operator()(const std::shared_ptr<ArenaTournamentInfo>& a,
                                              const std::shared_ptr<ArenaTournamentInfo>& b) const {
  return std::tuple(!a->IsSubscribed(), a->Priority) < std::tuple(!b->IsSubscribed(), b->Priority);
}

}  // namespace Quib
