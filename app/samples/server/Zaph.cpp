// The events in which alliances fight bosses. Each stage opens when the one before it is beaten.

#include "app/samples/server/Zaph.h"

#include <ranges>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/RewardInfos.h"
#include "app/samples/server/Teams.h"
#include "protocol/zaph_alliance_scores.h"
#include "protocol/zaph_bosses.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Event = TZaphAllianceEvent;
using Stage = TZaphAllianceStageConfig;

struct BossProgress {  // per player
  std::map<std::string, TZaphAllianceStageStatus> Stages;
  std::map<std::string, TZaphAllianceMemberScore> Best;  // by stage
  // By achievement and stage: whether its reward is claimed.
  std::map<std::string, std::map<std::string, bool>> Achievements;
};

static BossEvents& All(ServerCall& call) {
  auto& all = call.World.Of<BossEvents>();
  if (all.Opened == 0) all.Opened = call.Time;
  return all;
}

static const Event& EventOf(ServerCall& call, const std::string& id) {
  for (const Event& event : All(call).Events.ZaphAllianceEvents) {
    if (event.Id == id) return event;
  }
  ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, id);
}
static const std::vector<Stage>& StagesOf(ServerCall& call, const std::string& eventId) {
  const auto& all = All(call).Stages.StagesConfigPerEvent;
  const auto found = all.find(eventId);
  if (found == all.end()) ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, eventId);
  return found->second;
}

// ---- Events and stages

static TELiveOpsEventState StateOf(ServerCall& call, const Event& event) {
  const int64_t time = call.Time - All(call).Opened;
  if (time < event.StartDate) return TELiveOpsEventState::PREVIEW;
  return time < event.EndDate ? TELiveOpsEventState::STARTED : TELiveOpsEventState::ENDED;
}

static void GetEvents(TGetZaphAllianceEventsResponse& response, ServerCall& call) {
  response = All(call).Events;
  for (Event& event : response.ZaphAllianceEvents) {
    event.State = StateOf(call, event);
    for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + All(call).Opened;
  }
}
static const Endpoint _events("/zaph/alliance/getZaphAllianceEvents", &GetEvents);

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  BossEvents& all = All(call);
  for (Event& event : all.Events.ZaphAllianceEvents) EventEnds::Move(event, call.Time - all.Opened, by);
});

static void GetStages(const TGetZaphAllianceStagesRequest& request, TGetZaphAllianceStagesResponse& response,
                      ServerCall& call) {
  const auto& progress = call.Player().Of<BossProgress>().Stages;
  for (const std::string& id : request.EventIds) {
    response.StagesConfigPerEvent[id] = StagesOf(call, id);
    auto& statuses = response.StagesStatusPerEvent[id];
    for (const Stage& stage : StagesOf(call, id)) {
      const auto status = progress.find(stage.Id);
      if (status != progress.end()) statuses[stage.Id] = status->second;
    }
  }
}
static const Endpoint _stages("/zaph/alliance/getZaphAllianceStages", &GetStages);

// Returns a resident's score on a stage. Each further stage is too hard for one more out of four residents, who then
// have no score.
static std::optional<TZaphAllianceMemberScore> ScoreOfResident(const TAlliancePlayer& resident, size_t place,
                                                               size_t stage) {
  static constexpr const char* friends[] = {"chief", "judge", "mend", "sage", "gale", "thorn"};
  if (place % 4 + stage >= 4) return {};
  TZaphAllianceMemberScore score;
  score.PlayerId = resident.Id;
  score.HighestScore = int64_t((stage + 1) * (900 - 37 * place % 700));
  for (size_t fighter = 0; fighter < 4; ++fighter) {
    TBestCharacterSnapshot& character = score.Team.emplace_back();
    character.CharacterId = friends[(place + fighter) % std::size(friends)];
    character.Level = resident.Level;
    character.Quality = character.Evolution = 1;
    character.Power = 120 * resident.Level;
  }
  return score;
}

static void GetScores(const TZaphAllianceMemberScoresRequest& request, TZaphAllianceMemberScoresResponse& response,
                      ServerCall& call) {
  std::vector<TZaphAllianceMemberScore>& scores = response.MemberScores;
  const auto& stages = StagesOf(call, request.EventId);
  const auto stage = size_t(std::ranges::find(stages, request.StageId, &Stage::Id) - stages.begin());
  size_t place = 0;
  for (const TAlliancePlayer& member : OwnAlliance(call).Facts.Players) {
    ++place;
    const auto player = call.World.Players.find(member.Id);
    if (player == call.World.Players.end()) continue;
    const auto& best = player->second.Of<BossProgress>().Best;
    const auto score = best.find(request.StageId);
    if (score != best.end()) {
      scores.push_back(score->second);
    } else if (IsResident(player->second)) {
      if (auto invented = ScoreOfResident(member, place, stage)) scores.push_back(*invented);
    }
  }
  std::ranges::stable_sort(scores, std::greater(), [](const auto& score) { return int64_t(score.HighestScore); });
}
static const Endpoint _scores("/zaph/alliance/getStageMembersScores", &GetScores);

// Responds with the most used characters, which are always the same ones.
static void GetTrends(TZaphAllianceTrendingToonsResponse& response, ServerCall& call) {
  const std::string eventId = call.Target.substr(call.Target.rfind('/') + 1);
  for (const Stage& stage : StagesOf(call, eventId)) response.RankedToonsByStage[stage.Id] = {"chief", "mend"};
}
static const Endpoint _trends("/zaph/alliance/getTrendingToons/", &GetTrends);

// ---- Battles

static const Stage& FindOpenStage(ServerCall& call, const std::string& eventId, const std::string& stageId) {
  const Stage* before = nullptr;
  for (const Stage& stage : StagesOf(call, eventId)) {  // the stages are sorted
    if (stage.Id == stageId) {
      if (!before || call.Player().Of<BossProgress>().Stages[before->Id].IsBeaten) return stage;
      break;
    }
    before = &stage;
  }
  ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, stageId);
}

bool BeatBossStage(ServerCall& call, const std::string& stageId, int64_t score,
                   const std::vector<std::string>& achievements) {
  BossProgress& progress = call.Player().Of<BossProgress>();
  TZaphAllianceStageStatus& status = progress.Stages[stageId];
  status.IsBeaten = true;
  for (const std::string& id : achievements) progress.Achievements[id].emplace(stageId, false);
  if (score <= status.HighestScore) return false;
  status.HighestScore = score;
  return true;
}

static void Remember(ServerCall& call, const std::string& stageId, const std::vector<TBattleCharacter>& team,
                     const TBattleResult& result, int64_t score) {
  if (!BeatBossStage(call, stageId, score, result.Achievements)) return;
  TZaphAllianceMemberScore best;
  best.PlayerId = call.Player().Id;
  best.HighestScore = score;
  for (const TBattleCharacter& fighter : team) {
    TBestCharacterSnapshot& character = best.Team.emplace_back();
    character.CharacterId = fighter.Identifier;
    character.Level = fighter.Level;
    character.Quality = fighter.Quality;
    character.Evolution = fighter.Evolution;
    character.Promotion = fighter.Promotion;
    character.Power = PowerOf(fighter);
  }
  call.Player().Of<BossProgress>().Best[stageId] = std::move(best);
}

// Returns the points that the player has earned for the alliance: those of the best battle, plus some for each
// achievement.
static int32_t PointsIn(ServerCall& call, const std::string& eventId) {
  static constexpr int32_t pointsPerAchievement = 50;
  const BossProgress& progress = call.Player().Of<BossProgress>();
  int64_t points = 0;
  for (const Stage& stage : StagesOf(call, eventId)) {
    const auto status = progress.Stages.find(stage.Id);
    if (status != progress.Stages.end()) points = std::max<int64_t>(points, status->second.HighestScore);
  }
  for (const auto& [id, stages] : progress.Achievements) points += stages.empty() ? 0 : pointsPerAchievement;
  return int32_t(points);
}

static void Finish(const std::string& eventId, const std::string& stageId, const std::vector<TBattleCharacter>& team,
                   const TBattleResult& result, TBattleResume& response, ServerCall& call) {
  if (result.Stars < 1) return;
  const Stage& stage = FindOpenStage(call, eventId, stageId);
  const bool isFirst = !call.Player().Of<BossProgress>().Stages[stageId].IsBeaten;
  response.BattleData->FinishZaphResponse->ItemDrops =
      GiveReward(call, isFirst ? stage.FirstTimeReward : stage.SubsequentReward);
  int32_t score = 0;
  for (const auto& [rule, points] : result.LeftScoring) score += points;
  const int32_t before = PointsIn(call, eventId);
  Remember(call, stageId, team, result, score);
  AddEventPoints(call, PointsIn(call, eventId) - before, eventId);
}

// Checks the stage's restrictions. Characters that match none of them may only use the places that aren't reserved.
static void CheckRestrictions(ServerCall& call, const Stage& stage, const std::vector<TBattleCharacter>& team) {
  const auto& config = call.World.Of<Catalogue>().Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList;
  int32_t places = config.at(0).MaxNumberOfDefenders;
  const auto& rules = stage.CharacterRestrictionConfig->CharacterRestrictionList;
  for (const auto& rule : rules) places -= rule.AffectedSlots;
  for (const TBattleCharacter& fighter : team) {
    const bool isWelcome = std::ranges::any_of(rules, [&](const auto& rule) {
      const std::vector<std::string>& ids = rule.RequiredCharacters;
      return ids.empty() || std::ranges::count(ids, fighter.Identifier) > 0;
    });
    if (!isWelcome && --places < 0) ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT, fighter.Identifier);
  }
}

static void Start(const TZaphAllianceStartBattleRequest& request, TBattleParameters& response, ServerCall& call) {
  const Event& event = EventOf(call, request.EventId);
  const Stage& stage = FindOpenStage(call, request.EventId, request.StageId);
  if (StateOf(call, event) != TELiveOpsEventState::STARTED) {
    ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_FEATURE, event.Id);
  }
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Zaph;
  battle.RegionId = stage.Region;
  const PredefinedStats limits(stage.MaxLevel, stage.MaxQuality, stage.MaxEvolution, stage.MaxPromotion,
                               {stage.MaxBoostsMap.begin(), stage.MaxBoostsMap.end()});
  for (const std::string& id : request.Attackers) AddFighter(call, id, battle.Parameters.Attackers, limits);
  if (request.Attackers.empty()) ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS);
  CheckRestrictions(call, stage, battle.Parameters.Attackers);
  for (const auto& defender : stage.RiggedStageDefenderList) AddFighter(call, defender, battle.Parameters.Defenders);
  for (const std::string& skill : stage.InjectedSkills) {
    battle.Parameters.AttackerInjectedSkills.emplace_back().InjectedSkill = skill;
  }
  battle.Parameters.ScoringRules = stage.ScoringRules;
  battle.Parameters.Achievements = event.BattleAchievements;
  battle.Finish = [eventId = std::string(event.Id), stageId = std::string(stage.Id),
                   team = std::vector<TBattleCharacter>(battle.Parameters.Attackers)](
                      const TBattleResult& result, TBattleResume& resume, ServerCall& end) {
    Finish(eventId, stageId, team, result, resume, end);
  };
  response = Begin(call, std::move(battle), [&] { TakeEnergy(call, event.GameEnergyId, stage.GameEnergyCost); });
  auto& teams = call.Player().Of<UsedTeams>();
  teams.ByMode.Zaph->AttackPerEvent[request.EventId].CharacterIds = request.Attackers;
  teams.UpdatedAt = call.Time;
}
static const Endpoint _start("/zaph/alliance/startZaphStageBattle", &Start);

// ---- Achievements

static void GetAchievements(TZaphAllianceGetPlayerAchievementResponse& response, ServerCall& call) {
  for (const auto& [id, stages] : call.Player().Of<BossProgress>().Achievements) {
    std::vector<TBattleAchievementStatus>& statuses = response.AchievementsStatus[id];
    for (const auto& [stageId, isClaimed] : stages) {
      TBattleAchievementStatus& status = statuses.emplace_back();
      status.StageId = stageId;
      status.Claimed = isClaimed;
    }
  }
}
static const Endpoint _achievements("/zaph/alliance/getPlayerBossAchievement", &GetAchievements);

static const TBaseBattleAchievement& InfoOf(const Event& event, const std::string& id) {
  for (const TBattleAchievement& one : event.BattleAchievements) {
    if (one.ScoreBattleAchievement->Id == id) return *one.ScoreBattleAchievement->BaseInfo;
    if (one.ToonRequirementBattleAchievement->Id == id) return *one.ToonRequirementBattleAchievement->BaseInfo;
    if (one.InjectableBattleAchievement->Id == id) return *one.InjectableBattleAchievement->BaseInfo;
  }
  ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, id);
}

// Returns the rewards to claim. An achievement on a stage also counts for all easier ones, except for those below a
// stage whose reward was already claimed.
static std::vector<TItemDrop> Unclaimed(ServerCall& call, const Event& event, const std::string& achievementId) {
  const auto& statuses = call.Player().Of<BossProgress>().Achievements[achievementId];
  const auto& rewards = InfoOf(event, achievementId).DifficultyRewardMap;
  std::vector<TItemDrop> drops;
  bool isPaid = false, isAchieved = false;
  for (const Stage& stage : std::views::reverse(StagesOf(call, event.Id))) {
    const auto difficulty = std::ranges::find(event.Stages, stage.Id, [](const auto& one) { return one.second; });
    const auto reward = difficulty == event.Stages.end() ? rewards.end() : rewards.find(difficulty->first);
    if (reward == rewards.end()) continue;
    const auto status = statuses.find(stage.Id);
    if (status != statuses.end()) (status->second ? isPaid : isAchieved) = true;
    const bool isDue = status == statuses.end() ? isAchieved && !isPaid : !status->second;
    if (isDue) drops.insert(drops.end(), reward->second.begin(), reward->second.end());
  }
  return drops;
}

static void Claim(const TZaphAllianceClaimAchievementRequest& request, TZaphAllianceClaimAchievementResponse&,
                  ServerCall& call) {
  const auto drops = Unclaimed(call, EventOf(call, request.EventId), request.AchievementId);
  if (drops.empty()) ServerCall::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, request.AchievementId);
  for (const TItemDrop& drop : drops) Drop(call, drop.ItemId, drop.Amount);
  for (auto& [stageId, isClaimed] : call.Player().Of<BossProgress>().Achievements[request.AchievementId])
    isClaimed = true;
}
static const Endpoint _claim("/zaph/alliance/claimBossAchievement", &Claim);

}  // namespace Quib::Samples
