#include "source/Features/Arena/ArenaTournamentThriftParser.h"

#include "protocol/arena_leaderboards.h"
#include "protocol/arena_states.h"
#include "protocol/assets.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/SubscriptionRequirements.h"
#include "source/Features/BattleModes/CharacterRestrictionThriftParser.h"
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/GadgetBoosts.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

// ---- A tournament

using Requirement = std::shared_ptr<BaseSubscriptionRequirement>;

// The server's requirements, and enough characters for two teams.
static std::vector<Requirement> RequirementsOf(const std::vector<TSubscriptionRequirement>& records) {
  std::vector<Requirement> requirements;
  int32_t charactersNeeded = 0;
  for (const TSubscriptionRequirement& record : records) {
    if (record.ItemSubscriptionRequirement.IsSet()) {
      const auto& item = *record.ItemSubscriptionRequirement;
      requirements.push_back(
          std::make_shared<ItemSubscriptionRequirement>(item.LocalizationKey, item.ItemId, item.MinQuantity));
    }
    if (record.CharacterSubscriptionRequirement.IsSet()) {
      const auto& characters = *record.CharacterSubscriptionRequirement;
      charactersNeeded += characters.MinQuantity;
      requirements.push_back(std::make_shared<CharacterSubscriptionRequirement>(
          characters.LocalizationKey, CharacterRestrictionThriftParser::Parse(characters.RestrictionRules),
          characters.MinQuantity));
    }
    if (record.PlayerLevelSubscriptionRequirement.IsSet()) {
      const auto& level = *record.PlayerLevelSubscriptionRequirement;
      requirements.push_back(
          std::make_shared<PlayerLevelSubscriptionRequirement>(level.MinLevel, level.LocalizationKey));
    }
  }
  requirements.push_back(std::make_shared<CharacterCountSubscriptionRequirement>("arena_info_minimum_number_of_toons",
                                                                                 std::max(charactersNeeded, 8)));
  return requirements;
}

static std::vector<RankedReward> RewardsOf(const std::vector<TRankedReward>& records) {
  std::vector<RankedReward> rewards;
  for (const TRankedReward& record : records) {
    rewards.push_back({.RankNumber = record.Rank,
                       .RewardHashIdentifier = record.RewardHashIdentifier,
                       .LocalizationKeyMap = record.LocalizationKeyMap});
  }
  return rewards;
}

static std::shared_ptr<ArenaSpecialMechanicsTotem> TotemOf(const TTotem& record) {
  auto totem = std::make_shared<ArenaSpecialMechanicsTotem>();
  totem->TotemAssetId = TextIn(record.AssetsMap, TEAssetType::BATTLE_TOTEM);
  totem->TotemImageId = TextIn(record.AssetsMap, TEAssetType::BATTLE_TOTEM_IMAGE);
  totem->MechanicsTitle = TextIn(record.LocalizationKeysMap, "TITLE");
  totem->MechanicsDescription = TextIn(record.LocalizationKeysMap, "DESCRIPTION");
  for (const TTotemSkillEntry& skill : record.SkillEntryList) {
    totem->BattleMechanics.push_back({skill.SkillReference, skill.SkillDescriptionLocalizationKeyOverride});
  }
  return totem;
}

static void ReadTotem(const TTotem& record, ArenaTournamentConfig& config) {
  config.ArenaSpecialMechanicsTotem = TotemOf(record);
  for (const TTotemSkillEntry& skill : record.SkillEntryList) {
    config.AttackerInjectableSkills.push_back(skill.SkillReference);
  }
  if (!record.InjectedSkill.empty()) config.AttackerInjectedSkills = {record.InjectedSkill};
  config.HighlightedTags = record.HighlightedTags;
}

static ArenaTournamentConfig ConfigOf(const TArenaTournamentLiveOpsEvent& record) {
  ArenaTournamentConfig config;
  config.Priority = record.Priority;
  config.IsSpecial = record.IsSpecial;
  config.ScorePointsIconUrl = record.ScoreIcon;
  config.BattleDuration = record.DisplayTimer;
  config.PoolSize = record.PoolSize;
  config.AllowedBattles = record.AllowedBattles;
  config.RegionId = record.RegionId;
  config.AssetsMap = AssetMap(record.AssetMap);
  config.LocalizationKeysMap = record.LocalizationKeyMap;
  config.RankedRewards = RewardsOf(record.Rewards);
  for (const auto& [league, rewards] : record.RewardsByLeague) config.RewardsByLeague[league] = RewardsOf(rewards);
  config.ScoringRules = ScoringRulesThriftParser::Parse(record.ScoringRules);
  for (const TRecommendedCharacter& character : record.RecommendedCharacters) {
    config.RecommendedCharacters.push_back({character.CharacterId, character.IsBest});
  }
  for (const TArenaTournamentMilestone& milestone : record.Milestones) {
    config.Milestones.push_back({.Identifier = milestone.Identifier,
                                 .MinScore = milestone.Score,
                                 .RewardHashIdentifier = milestone.RewardHashIdentifier,
                                 .LocalizationKeyMap = milestone.LocalizationKeyMap,
                                 .MilestoneBanner = milestone.MilestoneBanner});
  }
  if (record.Totem.IsSet()) ReadTotem(*record.Totem, config);
  for (const auto& [tier, cost] : record.SubscriptionCost) config.Costs[tier] = {cost.ItemId, cost.Quantity};
  if (record.SubscriptionRequirements.IsSet()) config.Requirements = RequirementsOf(record.SubscriptionRequirements);
  config.ExhaustAttackers = record.ExhaustAttackers;
  config.AttackersRestrictions = StageRestrictions(*record.AttackersRestrictions);
  config.DefendersRestrictions = StageRestrictions(*record.DefendersRestrictions);
  config.SprintDuration = record.ParticipationDuration;
  config.SprintClaimDuration = record.ClaimRewardsTimeout;
  config.RewardMasks = record.RewardMasks;
  return config;
}

void ArenaTournamentThriftParser::ReadDates(const TArenaTournamentLiveOpsEvent& event,
                                            ArenaTournamentProgress& progress) {
  progress.StartDate = event.StartDate;
  progress.EventClaimDate = event.ClaimDate;
  progress.EventEndDate = event.EndDate;
}

std::shared_ptr<ArenaTournamentInfo> ArenaTournamentThriftParser::Parse(const ArenaEvaluateResult& result) {
  const TArenaTournamentLiveOpsEvent& event = *result.ArenaEvent;
  ArenaTournamentConfig config = ConfigOf(event);
  config.Id = result.EventId;
  ArenaTournamentProgress progress;
  progress.EventState = ThriftEnumConversion::ToEArenaLiveOpsEventState(result.State);
  ReadDates(event, progress);
  progress.IsClaimed = result.Claimed;
  progress.RemainingFreeSubscriptions = result.RemainingFreeSubscriptions;
  auto tournament = std::make_shared<ArenaTournamentInfo>(std::move(config), progress);
  tournament->AchievedMilestones.insert(result.AchievedMilestones.begin(), result.AchievedMilestones.end());
  return tournament;
}

// ---- The player's part

std::optional<EDuelState> ArenaTournamentThriftParser::Parse(TEArenaEventState state) {
  if (state < TEArenaEventState::WAITING || state > TEArenaEventState::COMPLETED) return {};
  return EDuelState(int32_t(state));
}

std::shared_ptr<ArenaTournamentBattleInfo> ArenaTournamentThriftParser::Parse(const TArenaEventStatus& status) {
  const auto state = Parse(TEArenaEventState(status.EventState));
  if (!state) return nullptr;
  auto battleInfo = std::make_shared<ArenaTournamentBattleInfo>();
  battleInfo->TournamentId = status.EventId;
  battleInfo->PoolId = status.PoolId;
  battleInfo->DuelState = *state;
  battleInfo->PlayersParticipating = int32_t(status.PlayersInEvent.size());
  battleInfo->SprintStartTimestamp = status.SprintStartTimestamp;
  battleInfo->DetailsDictionary = Parse(status.ArenaFinishedBattles);
  battleInfo->UsedAttackers = status.UsedAttackers;
  for (const auto& [rank, masks] : status.PossibleMaskDeltaPerPosition) {
    battleInfo->PossibleMaskScoresByRank[rank] = masks;
  }
  return battleInfo;
}

ArenaTournamentBattleInfo::DetailsByAttacker ArenaTournamentThriftParser::Parse(
    const std::vector<TArenaBattle>& battles) {
  ArenaTournamentBattleInfo::DetailsByAttacker details;
  for (const TArenaBattle& battle : battles) {
    details[battle.AttackerId].push_back({.AttackerId = battle.AttackerId,
                                          .DefenderId = battle.DefenderId,
                                          .HasValidScore = battle.ValidScore,
                                          .Score = battle.AttackerScore,
                                          .Timestamp = battle.Timestamp,
                                          .BattleHistoryUrl = battle.BattleHistoryUrl});
  }
  return details;
}

// ---- The players of a pool

static Arena::Character CharacterOf(const TCharacterInfo& record, bool isOwn) {
  using Battle::BattleUtils;
  Arena::Character character;
  character.Id = record.CharacterId;
  character.Level = record.Level;
  character.Evolution = record.Evolution;
  character.Quality = record.Quality;
  character.ActivePromotion = record.Promotion;
  character.StatBoosts = BattleUtils::ParseBoostDictionary(record.BoostMap);
  character.GadgetsTotalBoosts = GadgetBoosts(record.Gadgets, record.GadgetSets).Total;
  character.BattleGadgets = record.Gadgets;
  if (!isOwn) return character;
  const auto characters = The<CharacterFacade>();
  if (const auto owned = characters->GetCharacterByGameItemId(character.Id)) {  // with the current promotion
    character.ActivePromotion = owned->ActivePromotionLevel();
    character.PromotionOwned = owned->PromotionOwned();
  }
  return character;
}

static std::string TitleOf(const std::string& id) {
  const auto catalogue = The<GameItemFacade>();
  const auto title = id.empty() ? nullptr : catalogue->GetGameItemById<GIPlayerTitle>(id);
  return title ? title->Title() : "";
}

static std::shared_ptr<TournamentCompetitorInfo> CompetitorOf(const TTournamentPlayerInfo& record) {
  const TPlayerCompetitorInfo& info = *record.CompetitorInfo;
  auto competitor = std::make_shared<TournamentCompetitorInfo>();
  competitor->Id = info.PlayerId;
  competitor->Name = info.PlayerName;
  competitor->Title = TitleOf(info.PlayerTitle);
  competitor->Level = info.PlayerLevel;
  competitor->Score = info.PlayerScore;
  competitor->HasScore = info.PlayerScore.IsSet();
  competitor->TotalBattlesDone = info.FinishedBattles;
  competitor->AllianceId = info.AllianceId;
  competitor->AllianceAssetIds = {info.AllianceSource, info.AlliancePalette};
  const bool isOwn = AccountSystem::Instance().IsPlayerId(info.PlayerId);
  for (const TCharacterInfo& defender : record.Defenders) {
    competitor->Defenders.push_back(CharacterOf(defender, isOwn));
  }
  return competitor;
}

std::shared_ptr<ArenaTournamentLeaderboard> ArenaTournamentThriftParser::Parse(const TArenaLeaderboard& leaderboard) {
  ArenaTournamentLeaderboard::CompetitorList competitors;
  for (const TTournamentPlayerInfo& competitor : leaderboard.CompetitorsInfo) {
    competitors.push_back(CompetitorOf(competitor));
  }
  return std::make_shared<ArenaTournamentLeaderboard>(leaderboard.TournamentId, leaderboard.Version, competitors);
}

}  // namespace Quib
