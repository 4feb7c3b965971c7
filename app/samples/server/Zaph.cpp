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

static BossEvents& All(Visit& visit) {
  auto& all = visit.World.Of<BossEvents>();
  if (all.Opened == 0) all.Opened = visit.Time;
  return all;
}

static const Event& EventOf(Visit& visit, const std::string& id) {
  for (const Event& event : All(visit).Events.ZaphAllianceEvents) {
    if (event.Id == id) return event;
  }
  Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, id);
}
static const std::vector<Stage>& StagesOf(Visit& visit, const std::string& eventId) {
  const auto& all = All(visit).Stages.StagesConfigPerEvent;
  const auto found = all.find(eventId);
  if (found == all.end()) Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, eventId);
  return found->second;
}

// ---- Events and stages

static TELiveOpsEventState StateOf(Visit& visit, const Event& event) {
  const int64_t time = visit.Time - All(visit).Opened;
  if (time < event.StartDate) return TELiveOpsEventState::PREVIEW;
  return time < event.EndDate ? TELiveOpsEventState::STARTED : TELiveOpsEventState::ENDED;
}

static void TellEvents(TGetZaphAllianceEventsResponse& told, Visit& visit) {
  told = All(visit).Events;
  for (Event& event : told.ZaphAllianceEvents) {
    event.State = StateOf(visit, event);
    for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + All(visit).Opened;
  }
}
static const Answer _events("/zaph/alliance/getZaphAllianceEvents", &TellEvents);

static const EventEnds _ends([](Visit& visit, int64_t by) {
  BossEvents& all = All(visit);
  for (Event& event : all.Events.ZaphAllianceEvents) EventEnds::Move(event, visit.Time - all.Opened, by);
});

static void TellStages(const TGetZaphAllianceStagesRequest& asked, TGetZaphAllianceStagesResponse& told, Visit& visit) {
  const auto& progress = visit.Player().Of<BossProgress>().Stages;
  for (const std::string& id : asked.EventIds) {
    told.StagesConfigPerEvent[id] = StagesOf(visit, id);
    auto& statuses = told.StagesStatusPerEvent[id];
    for (const Stage& stage : StagesOf(visit, id)) {
      const auto known = progress.find(stage.Id);
      if (known != progress.end()) statuses[stage.Id] = known->second;
    }
  }
}
static const Answer _stages("/zaph/alliance/getZaphAllianceStages", &TellStages);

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

static void TellScores(const TZaphAllianceMemberScoresRequest& asked, TZaphAllianceMemberScoresResponse& told,
                       Visit& visit) {
  std::vector<TZaphAllianceMemberScore>& scores = told.MemberScores;
  const auto& stages = StagesOf(visit, asked.EventId);
  const auto stage = size_t(std::ranges::find(stages, asked.StageId, &Stage::Id) - stages.begin());
  size_t place = 0;
  for (const TAlliancePlayer& member : AllianceOf(visit).Facts.Players) {
    ++place;
    const auto player = visit.World.Players.find(member.Id);
    if (player == visit.World.Players.end()) continue;
    const auto& best = player->second.Of<BossProgress>().Best;
    const auto score = best.find(asked.StageId);
    if (score != best.end()) {
      scores.push_back(score->second);
    } else if (IsResident(player->second)) {
      if (auto known = ScoreOfResident(member, place, stage)) scores.push_back(*known);
    }
  }
  std::ranges::stable_sort(scores, std::greater(), [](const auto& score) { return int64_t(score.HighestScore); });
}
static const Answer _scores("/zaph/alliance/getStageMembersScores", &TellScores);

// Responds with the most used characters, which are always the same ones.
static void TellTrends(TZaphAllianceTrendingToonsResponse& told, Visit& visit) {
  const std::string eventId = visit.Place.substr(visit.Place.rfind('/') + 1);
  for (const Stage& stage : StagesOf(visit, eventId)) told.RankedToonsByStage[stage.Id] = {"chief", "mend"};
}
static const Answer _trends("/zaph/alliance/getTrendingToons/", &TellTrends);

// ---- Battles

static const Stage& FindOpenStage(Visit& visit, const std::string& eventId, const std::string& stageId) {
  const Stage* before = nullptr;
  for (const Stage& stage : StagesOf(visit, eventId)) {  // the stages are sorted
    if (stage.Id == stageId) {
      if (!before || visit.Player().Of<BossProgress>().Stages[before->Id].IsBeaten) return stage;
      break;
    }
    before = &stage;
  }
  Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, stageId);
}

bool BeatBossStage(Visit& visit, const std::string& stageId, int64_t score,
                   const std::vector<std::string>& achievements) {
  BossProgress& progress = visit.Player().Of<BossProgress>();
  TZaphAllianceStageStatus& status = progress.Stages[stageId];
  status.IsBeaten = true;
  for (const std::string& id : achievements) progress.Achievements[id].emplace(stageId, false);
  if (score <= status.HighestScore) return false;
  status.HighestScore = score;
  return true;
}

static void Remember(Visit& visit, const std::string& stageId, const std::vector<TBattleCharacter>& team,
                     const TBattleResult& result, int64_t score) {
  if (!BeatBossStage(visit, stageId, score, result.Achievements)) return;
  TZaphAllianceMemberScore best;
  best.PlayerId = visit.Player().Id;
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
  visit.Player().Of<BossProgress>().Best[stageId] = std::move(best);
}

// Returns the points that the player has earned for the alliance: those of the best battle, plus some for each
// achievement.
static int32_t PointsIn(Visit& visit, const std::string& eventId) {
  static constexpr int32_t pointsPerAchievement = 50;
  const BossProgress& progress = visit.Player().Of<BossProgress>();
  int64_t points = 0;
  for (const Stage& stage : StagesOf(visit, eventId)) {
    const auto known = progress.Stages.find(stage.Id);
    if (known != progress.Stages.end()) points = std::max<int64_t>(points, known->second.HighestScore);
  }
  for (const auto& [id, stages] : progress.Achievements) points += stages.empty() ? 0 : pointsPerAchievement;
  return int32_t(points);
}

static void Finish(const std::string& eventId, const std::string& stageId, const std::vector<TBattleCharacter>& team,
                   const TBattleResult& result, TBattleResume& told, Visit& visit) {
  if (result.Stars < 1) return;
  const Stage& stage = FindOpenStage(visit, eventId, stageId);
  const bool isFirst = !visit.Player().Of<BossProgress>().Stages[stageId].IsBeaten;
  told.BattleData->FinishZaphResponse->ItemDrops =
      GiveReward(visit, isFirst ? stage.FirstTimeReward : stage.SubsequentReward);
  int32_t score = 0;
  for (const auto& [rule, points] : result.LeftScoring) score += points;
  const int32_t before = PointsIn(visit, eventId);
  Remember(visit, stageId, team, result, score);
  AddEventPoints(visit, PointsIn(visit, eventId) - before, eventId);
}

// Checks the stage's restrictions. Characters that match none of them may only use the places that aren't reserved.
static void CheckRestrictions(Visit& visit, const Stage& stage, const std::vector<TBattleCharacter>& team) {
  const auto& config = visit.World.Of<Catalogue>().Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList;
  int32_t places = config.at(0).MaxNumberOfDefenders;
  const auto& rules = stage.CharacterRestrictionConfig->CharacterRestrictionList;
  for (const auto& rule : rules) places -= rule.AffectedSlots;
  for (const TBattleCharacter& fighter : team) {
    const bool isWelcome = std::ranges::any_of(rules, [&](const auto& rule) {
      const std::vector<std::string>& ids = rule.RequiredCharacters;
      return ids.empty() || std::ranges::count(ids, fighter.Identifier) > 0;
    });
    if (!isWelcome && --places < 0) Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT, fighter.Identifier);
  }
}

static void Start(const TZaphAllianceStartBattleRequest& asked, TBattleParameters& told, Visit& visit) {
  const Event& event = EventOf(visit, asked.EventId);
  const Stage& stage = FindOpenStage(visit, asked.EventId, asked.StageId);
  if (StateOf(visit, event) != TELiveOpsEventState::STARTED) {
    Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_FEATURE, event.Id);
  }
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Zaph;
  battle.RegionId = stage.Region;
  const PredefinedStats limits(stage.MaxLevel, stage.MaxQuality, stage.MaxEvolution, stage.MaxPromotion,
                               {stage.MaxBoostsMap.begin(), stage.MaxBoostsMap.end()});
  for (const std::string& id : asked.Attackers) AddFighter(visit, id, battle.Parameters.Attackers, limits);
  if (asked.Attackers.empty()) Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS);
  CheckRestrictions(visit, stage, battle.Parameters.Attackers);
  for (const auto& defender : stage.RiggedStageDefenderList) AddFighter(visit, defender, battle.Parameters.Defenders);
  for (const std::string& skill : stage.InjectedSkills) {
    battle.Parameters.AttackerInjectedSkills.emplace_back().InjectedSkill = skill;
  }
  battle.Parameters.ScoringRules = stage.ScoringRules;
  battle.Parameters.Achievements = event.BattleAchievements;
  battle.Finish = [eventId = std::string(event.Id), stageId = std::string(stage.Id),
                   team = std::vector<TBattleCharacter>(battle.Parameters.Attackers)](
                      const TBattleResult& result, TBattleResume& resume, Visit& end) {
    Finish(eventId, stageId, team, result, resume, end);
  };
  told = Begin(visit, std::move(battle), [&] { TakeEnergy(visit, event.GameEnergyId, stage.GameEnergyCost); });
  auto& teams = visit.Player().Of<UsedTeams>();
  teams.ByMode.Zaph->AttackPerEvent[asked.EventId].CharacterIds = asked.Attackers;
  teams.UpdatedAt = visit.Time;
}
static const Answer _start("/zaph/alliance/startZaphStageBattle", &Start);

// ---- Achievements

static void TellAchievements(TZaphAllianceGetPlayerAchievementResponse& told, Visit& visit) {
  for (const auto& [id, stages] : visit.Player().Of<BossProgress>().Achievements) {
    std::vector<TBattleAchievementStatus>& statuses = told.AchievementsStatus[id];
    for (const auto& [stageId, isClaimed] : stages) {
      TBattleAchievementStatus& status = statuses.emplace_back();
      status.StageId = stageId;
      status.Claimed = isClaimed;
    }
  }
}
static const Answer _achievements("/zaph/alliance/getPlayerBossAchievement", &TellAchievements);

static const TBaseBattleAchievement& InfoOf(const Event& event, const std::string& id) {
  for (const TBattleAchievement& one : event.BattleAchievements) {
    if (one.ScoreBattleAchievement->Id == id) return *one.ScoreBattleAchievement->BaseInfo;
    if (one.ToonRequirementBattleAchievement->Id == id) return *one.ToonRequirementBattleAchievement->BaseInfo;
    if (one.InjectableBattleAchievement->Id == id) return *one.InjectableBattleAchievement->BaseInfo;
  }
  Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, id);
}

// Returns the rewards to claim. An achievement on a stage also counts for all easier ones, except for those below a
// stage whose reward was already claimed.
static std::vector<TItemDrop> Unclaimed(Visit& visit, const Event& event, const std::string& achievementId) {
  const auto& statuses = visit.Player().Of<BossProgress>().Achievements[achievementId];
  const auto& rewards = InfoOf(event, achievementId).DifficultyRewardMap;
  std::vector<TItemDrop> drops;
  bool isPaid = false, isAchieved = false;
  for (const Stage& stage : std::views::reverse(StagesOf(visit, event.Id))) {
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

static void Claim(const TZaphAllianceClaimAchievementRequest& asked, TZaphAllianceClaimAchievementResponse&,
                  Visit& visit) {
  const auto drops = Unclaimed(visit, EventOf(visit, asked.EventId), asked.AchievementId);
  if (drops.empty()) Visit::Refuse(ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, asked.AchievementId);
  for (const TItemDrop& drop : drops) Drop(visit, drop.ItemId, drop.Amount);
  for (auto& [stageId, isClaimed] : visit.Player().Of<BossProgress>().Achievements[asked.AchievementId])
    isClaimed = true;
}
static const Answer _claim("/zaph/alliance/claimBossAchievement", &Claim);

}  // namespace Quib::Samples
