#include "source/Features/Zaph/ZaphEventServiceOnline.h"

#include "client/GetTrendingToons.h"
#include "protocol/battle_finish.h"
#include "protocol/endpoints/competition.h"
#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_alliance_scores.h"
#include "protocol/zaph_alliance_stages.h"
#include "protocol/zaph_bosses.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<ZaphEventServiceOnline> _entry(35);
static constexpr CallRules _rules{.Group = EServiceErrorGroup::ZaphEvent};

// ---- Events and stages

// An event that was only created on the server isn't shown yet.
static bool IsListed(const TZaphAllianceEvent& event) {
  return event.State >= TELiveOpsEventState::PREVIEW && event.State <= TELiveOpsEventState::ENDED;
}

void ZaphEventServiceOnline::GetZaphEvents(Engine::Callback<void(const std::vector<Event>&)> found, Done failed) {
  if (The<QuibStateManager>()->IsInVadovState()) return;
  auto handleResponse = [found](const TGetZaphAllianceEventsResponse& response) {
    std::vector<Event> events;
    for (const TZaphAllianceEvent& event : response.ZaphAllianceEvents) {
      if (IsListed(event)) events.push_back(std::make_shared<ZaphEventInfo>(event));
    }
    found(events);
  };
  Call<GetZaphAllianceEvents>(TGetZaphAllianceEventsRequest(), _rules, handleResponse, std::move(failed));
}

static ZaphEventServiceOnline::Stages MakeStages(ZaphEventInfo& event, const TGetZaphAllianceStagesResponse& response) {
  const auto configs = response.StagesConfigPerEvent.find(event.Id);
  if (configs == response.StagesConfigPerEvent.end()) return {};
  // The server may omit stages on which the player hasn't fought.
  SortedMap<std::string, TZaphAllianceStageStatus> statuses;
  const auto stageStatuses = response.StagesStatusPerEvent.find(event.Id);
  if (stageStatuses != response.StagesStatusPerEvent.end()) statuses = stageStatuses->second;
  std::vector<const TZaphAllianceStageConfig*> sorted;
  for (const TZaphAllianceStageConfig& config : configs->second) sorted.push_back(&config);
  std::ranges::stable_sort(sorted, {}, [](const auto* config) { return int32_t(config->Difficulty); });

  ZaphEventServiceOnline::Stages stages;
  for (const TZaphAllianceStageConfig* config : sorted) {
    const auto status = statuses.find(config->Id);
    stages.push_back(
        std::make_shared<ZaphEventStageInfo>(event, *config, stages.empty() ? nullptr : stages.back(),
                                             status == statuses.end() ? TZaphAllianceStageStatus() : status->second));
  }
  return stages;
}

void ZaphEventServiceOnline::GetZaphEventStages(const Event& event, Engine::Callback<void(const Stages&)> found,
                                                Done failed) {
  TGetZaphAllianceStagesRequest request;
  request.EventIds = {event->Id};
  auto handleResponse = [event, found](const TGetZaphAllianceStagesResponse& response) {
    found(MakeStages(*event, response));
  };
  Call<GetStages>(request, {.Group = EServiceErrorGroup::ZaphEvent, .Priority = RequestQueue::Immediate},
                  handleResponse, std::move(failed));
}

void ZaphEventServiceOnline::GetMembersScores(Id eventId, Id stageId,
                                              Engine::Callback<void(const std::vector<ZaphStageMemberScore>&)> found,
                                              Done failed) {
  TZaphAllianceMemberScoresRequest request;
  request.EventId = eventId;
  request.StageId = stageId;
  auto handleResponse = [found](const TZaphAllianceMemberScoresResponse& response) {
    std::vector<ZaphStageMemberScore> scores;
    for (const TZaphAllianceMemberScore& score : response.MemberScores) {
      scores.emplace_back(score, int32_t(scores.size()) + 1);
    }
    found(scores);
  };
  Call<GetStageMembersScores>(request, _rules, handleResponse, std::move(failed));
}

void ZaphEventServiceOnline::GetTrendingToons(Id eventId, Engine::Callback<void(const ToonsByStage&)> found,
                                              Done failed) {
  using Operation = Client::GetTrendingToons;
  auto handleResponse = [found](const TZaphAllianceTrendingToonsResponse& response) {
    found(ToonsByStage(response.RankedToonsByStage.begin(), response.RankedToonsByStage.end()));
  };
  Call(std::make_shared<Operation>(nullptr, Operation::ResponseHandler(), Operation::ErrorHandler(), eventId), _rules,
       handleResponse, std::move(failed));
}

ZaphStageMemberScore::BestCharacter::BestCharacter(const TBestCharacterSnapshot& record)
    : CharactedId(record.CharacterId),
      Level(record.Level),
      Evolution(record.Evolution),
      Quality(record.Quality),
      Promotion(record.Promotion),
      Power(record.Power) {}

ZaphStageMemberScore::ZaphStageMemberScore(const TZaphAllianceMemberScore& record, int32_t playerPosition)
    : PlayerId(record.PlayerId),
      HighestScore(record.HighestScore),
      Team(record.Team.begin(), record.Team.end()),
      PlayerPosition(playerPosition) {}

// ---- Battles

// The error handler for these events ignores a lost connection. In a battle the player has to see the error, as in all
// other modes.
FailureListener ZaphEventServiceOnline::MakeShowFailure(Done failed) {
  return Engine::Bind(this, [this, failed](const ErrorResponse& error) {
    failed();
    NotifyFailure(error.IsRefusal() ? EServiceErrorGroup::ZaphEvent : EServiceErrorGroup::BattleModes, error);
  });
}

void ZaphEventServiceOnline::RequestStartMatch(Ids attackers, Id eventId, Id stageId, Started started, Done refused) {
  TZaphAllianceStartBattleRequest request;
  request.EventId = eventId;
  request.StageId = stageId;
  request.Attackers = std::move(attackers);
  auto handleResponse = [this, started](const TBattleParameters& parameters) {
    StoreBattle("ZAPH", parameters);
    started(parameters);
  };
  Call<StartZaphStageBattle>(request, {}, Engine::Bind(this, handleResponse), MakeShowFailure(std::move(refused)));
}

void ZaphEventServiceOnline::RequestEndMatch(EndedBattle battle, RewardsListener finished, Done failed) {
  const Battle::VadovModel& model = *battle.Instance->VadovModel;
  Battle::BattleUtils::ToScoringRuleMap(*model.ScoringModule, battle.LeftScoring, battle.RightScoring);
  if (battle.Instance->GetWinnerTeam() == Battle::EVadovTeam::Team1) {
    battle.Achievements = model.BattleAchievementModule->CompletedAchievementsList;
  }
  auto handleResponse = [finished](const TBattleResume& response) {
    finished(GIItemDropEntity::ConvertListFromTItemDrop(response.BattleData->FinishZaphResponse->ItemDrops));
  };
  EndBattleRequest(std::move(battle), {}, handleResponse, MakeShowFailure(std::move(failed)));
}

// ---- Achievements

void ZaphEventServiceOnline::GetBattleAchievementsStatus(const Event& event, Done updated, Done failed) {
  TZaphAllianceGetPlayerAchievementRequest request;
  request.EventId = event->Id;
  auto handleResponse = [event, updated](const TZaphAllianceGetPlayerAchievementResponse& response) {
    event->UpdateCachedBattleAchievements(response.AchievementsStatus);
    updated();
  };
  Call<GetPlayerBossAchievement>(request, _rules, handleResponse, std::move(failed));
}

void ZaphEventServiceOnline::ClaimBattleAchievement(Id eventId, Id achievementId,
                                                    Engine::Callback<void(const Drops&)> claimed, Done failed) {
  TZaphAllianceClaimAchievementRequest request;
  request.EventId = eventId;
  request.AchievementId = achievementId;
  auto handleReply = [claimed](const TypedParsedServiceResponse<TZaphAllianceClaimAchievementResponse>& reply) {
    Drops drops;
    PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), drops);
    claimed(drops);
  };
  Call<ClaimBossAchievement>(request,
                             {.Group = EServiceErrorGroup::ZaphEvent, .AfterLostResponse = CallRules::ReloadThenFail},
                             handleReply, std::move(failed));
}

}  // namespace Quib
