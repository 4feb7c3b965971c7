#pragma once

#include <unordered_set>

#include "engine/core/Any.h"
#include "source/Features/Arena/ArenaTournamentBattleInfo.h"
#include "source/Features/Arena/ArenaTournamentLeaderboard.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"

namespace Quib {

namespace Battle {
struct IScoringRule;
}
class ArenaTournamentFacade;
class AssetFacade;
class BaseSubscriptionRequirement;

using LocalizationKeys = Client::SortedMap<std::string, std::string>;  // the key says the text's use: "TITLE"

struct RankedReward {
  int32_t RankNumber = 0;
  std::string RewardHashIdentifier;
  LocalizationKeys LocalizationKeyMap;
  std::string ToString() const;  // for logs
};

// A reward for reaching a number of points, whatever the rank.
struct ArenaTournamentMilestone {
  std::string Identifier;
  int32_t MinScore = 0;
  std::string RewardHashIdentifier;
  LocalizationKeys LocalizationKeyMap;
  std::string MilestoneBanner;  // an address; "": none
};

struct SubscriptionCost {
  std::string ItemId;
  int32_t Quantity = 0;
};

struct ArenaBattleMechanic {
  std::string SkillName;
  std::string SkillDescriptionOverride;  // "": the skill's own
};
class ArenaSpecialMechanicsTotem : public TotemInfo {
 public:
  std::string MechanicsTitle, MechanicsDescription;  // keys of texts
  std::vector<ArenaBattleMechanic> BattleMechanics;
};

// The masks that a rank wins or loses.
struct ArenaMasksCountInfo {
  int32_t MaskCount = 0;
  bool MaskCountUnknown = false;  // shows that there will be masks, but not how many
  bool ShowMasks = false;
  std::string GetMaskCountText() const;
};

// A tournament as the server has set it up. Times are in milliseconds.
struct ArenaTournamentConfig {
  std::string Id;
  int32_t Priority = 0;  // the lowest comes first
  bool IsSpecial = false;
  std::string ScorePointsIconUrl;
  int64_t BattleDuration = 0;
  int32_t PoolSize = 0;        // players, including this one
  int32_t AllowedBattles = 0;  // against each opponent
  std::vector<std::string> AttackerInjectedSkills, AttackerInjectableSkills, DefenderInjectedSkills;
  std::string RegionId;
  AssetMap AssetsMap;
  LocalizationKeys LocalizationKeysMap;
  std::vector<RankedReward> RankedRewards;
  std::unordered_map<std::string, std::vector<RankedReward>> RewardsByLeague;
  std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;  // null where this client doesn't know the rule
  std::vector<RecommendedCharacter> RecommendedCharacters;
  std::vector<ArenaTournamentMilestone> Milestones;
  std::shared_ptr<Quib::ArenaSpecialMechanicsTotem> ArenaSpecialMechanicsTotem;  // null: there are no special rules
  Engine::OrderedMap<int32_t, SubscriptionCost> Costs;  // by tier, from 1, as the server lists them
  std::vector<std::shared_ptr<BaseSubscriptionRequirement>> Requirements;
  bool ExhaustAttackers = false;  // each character may attack only once
  StageRestrictions AttackersRestrictions, DefendersRestrictions;
  int64_t SprintDuration = 0, SprintClaimDuration = 0;  // the duration of a pool's battles, and of claiming afterwards
  std::vector<std::string> HighlightedTags;
  bool RewardMasks = false;
};

// The state of a tournament, for everybody and for the player.
struct ArenaTournamentProgress {
  ELiveOpsEventState EventState = ELiveOpsEventState::Unknown;
  int64_t StartDate = 0, EventClaimDate = 0, EventEndDate = 0;  // server times
  bool IsClaimed = false;
  int32_t RemainingFreeSubscriptions = 0;
  bool operator==(const ArenaTournamentProgress&) const = default;
};

// A tournament, with the player's part in it. It is also the stage of its battles.
class ArenaTournamentInfo : public Engine::Object,
                            public ArenaTournamentConfig,
                            public ArenaTournamentProgress,
                            public IStageInfo,
                            public std::enable_shared_from_this<ArenaTournamentInfo> {
 public:
  std::unordered_set<std::string> AchievedMilestones;       // those that the server has reported
  std::shared_ptr<ArenaTournamentBattleInfo> BattleInfo;    // null: the player doesn't take part
  std::shared_ptr<ArenaTournamentLeaderboard> Leaderboard;  // null if not loaded yet
  bool HasBattleLogChanged = false;                         // the player was attacked since last opening the battle log
  bool NeedsStatusRefresh = false;                          // the next poll requests the player's part again

  ArenaTournamentInfo(ArenaTournamentConfig config, ArenaTournamentProgress progress);
  void UpdateTournament(const ArenaTournamentProgress& progress);

  // ---- Taking part

  void UpdateOrCreateBattleStatus(const std::shared_ptr<ArenaTournamentBattleInfo>& battleInfo);
  void UpdateBattleDetails(const ArenaTournamentBattleInfo::DetailsByAttacker& details);
  void UpdateOrCrateLeaderboard(const std::shared_ptr<ArenaTournamentLeaderboard>& leaderboard);
  void MarkAsClaimed() { IsClaimed = true; }
  void MarkBattleLogAsSeen();
  void ClearEventDetails();  // clears the player's data, which the next poll requests again

  bool IsSubscribed() const { return BattleInfo != nullptr; }
  bool IsSubscriptionFree() const { return RemainingFreeSubscriptions > 0; }
  bool HasLeaderboard() const { return Leaderboard != nullptr; }
  bool IsMatchmakingReady() const { return BattleInfo && BattleInfo->HasDetails(); }
  int32_t MaxBattlesPerPlayer() const { return AllowedBattles * (PoolSize - 1); }
  int32_t GetNumberOfAttackedBattles() const;
  int32_t GetNumberOfAttackedAndDefendedBattles() const;
  bool IsPlayerElegibleToBattle() const;
  bool AreBattlesDone() const { return GetNumberOfAttackedBattles() == MaxBattlesPerPlayer(); }
  bool HasAnyLogAvailable() const;
  int64_t GetNextStateTime() const;  // for countdowns
  float GetRemainingSecondsToChangeState(int64_t serverTime, bool getUnclamped = false) const;
  bool IsTooLateToClaim(int64_t serverTime) const;  // the time to claim in the known pool is over

  // ---- Score, rank and rewards

  int64_t PlayerScore() const;
  int32_t GetPlayerRankNumber() const;  // 1 as long as there is none
  bool UsesRewardsPerLeague() const { return !RewardsByLeague.empty(); }
  const RankedReward* GetRankRewards(const std::string& leagueId, int32_t rankNumber) const;  // null: no rewards
  const RankedReward* GetTopRankRewards(const std::string& leagueId) const { return GetRankRewards(leagueId, 1); }
  static const RankedReward* GetRankedRewardAtPosition(const std::vector<RankedReward>& rewards, int32_t rankNumber);
  const std::vector<RankedReward>* GetPlayerLeagueRewards() const;  // null: the player's league has none
  ArenaMasksCountInfo GetArenaMaskCountInfoByRank(int32_t playerRank) const;
  bool HasAchievedMilestone(const ArenaTournamentMilestone& milestone) const;
  std::shared_ptr<Battle::IScoringRule> GetScoringRuleById(const std::string& id) const;
  bool HasSpecialMechanics() const;

  // ---- Texts and pictures

  std::string TitleLocKey() const { return KeyOf("TITLE"); }
  std::string DescriptionLocKey() const { return KeyOf("SHORT_DESCRIPTION"); }
  std::string TopDescriptionLocKey() const { return KeyOf("ARENA_TOP_DESCRIPTION"); }
  std::string BottomDescriptionLocKey() const { return KeyOf("ARENA_BOTTOM_DESCRIPTION"); }
  std::string GetTournamentAssetPath(const AssetFacade& assetFacade) const;
  std::string GetBackgroundAssetPath(const AssetFacade& assetFacade) const;
  std::string GetIconAssetPath(const AssetFacade& assetFacade) const;

  // ---- The stage of a battle

  bool HasTotem() const override { return true; }
  std::shared_ptr<TotemInfo> GetTotem() const override { return ArenaSpecialMechanicsTotem; }
  void HandleStageTotemClicked() override;
  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return RegionId; }
  std::string GetStageId() const override { return Id; }
  std::vector<std::string> GetAttackerInjectableSkills() const override { return AttackerInjectableSkills; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return AttackerInjectedSkills; }
  std::vector<std::string> GetDefenderInjectedSkills() const override { return DefenderInjectedSkills; }
  bool IsAgainstPlayer() const override { return true; }
  bool HidesArchetypes() const override { return true; }
  bool GivesPointsWhenLost() const override { return true; }
  std::string GetSurrenderDescription() const override { return "surrender_are_you_sure_popup_arena_description"; }
  // Tournaments reward ranks, not battles, so these must not be called. They throw NotSupportedError.
  bool UpdatesTrophies() const override;
  bool DeliversRewards() const override;
  std::vector<std::string> GetRewardsHashReference(int32_t starCount) const override;

 private:
  std::string KeyOf(std::string_view role) const;
  void CheckIfBattleLogHasChanged(const ArenaTournamentBattleInfo::DetailsByAttacker& upToDate);
  Engine::Ref<ArenaTournamentFacade> Facade() const;
};

// The order of the tournaments in the arena's list, and, by the second one, that of the toasts about them.
struct ArenaTournamentInfoComparer {
  explicit ArenaTournamentInfoComparer(const ArenaTournamentFacade& facade) : Facade(facade) {}
  const ArenaTournamentFacade& Facade;
  bool operator()(const std::shared_ptr<ArenaTournamentInfo>& a, const std::shared_ptr<ArenaTournamentInfo>& b) const;
};
struct ArenaTournamentToastComparer {
  bool operator()(const std::shared_ptr<ArenaTournamentInfo>& a, const std::shared_ptr<ArenaTournamentInfo>& b) const;
};

}  // namespace Quib
