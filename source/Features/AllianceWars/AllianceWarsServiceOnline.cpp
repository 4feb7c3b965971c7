#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"

#include <algorithm>

#include "protocol/battle_finish.h"
#include "protocol/endpoints/alliance.h"
#include "protocol/error_codes.h"
#include "protocol/war_preparation.h"
#include "protocol/war_queries.h"
#include "protocol/war_scores.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using enum EServiceErrorGroup;
using enum RequestQueue;

static const ClientServices::Entry<AllianceWarsServiceOnline> _entry(41);

template <class Request>
static Request InWar(AllianceWarsServiceOnline::Id eventId, AllianceWarsServiceOnline::Id warGroupId) {
  Request request;
  request.EventId = eventId;
  request.WarGroupId = warGroupId;
  return request;
}
template <class Request>
static Request AtNode(AllianceWarsServiceOnline::Id eventId, AllianceWarsServiceOnline::Id warGroupId,
                      AllianceWarsServiceOnline::Id nodeId) {
  auto request = InWar<Request>(eventId, warGroupId);
  request.NodeId = nodeId;
  return request;
}

template <class Response>
static ResponseListener<Response> MakeNodeListener(AllianceWarsServiceOnline::NodeListener listener) {
  return [listener = std::move(listener)](const Client::TypedParsedServiceResponse<Response>& reply) {
    const auto response = reply.ServiceResponse();
    if (response && response->UpdatedState.IsSet()) listener(response->UpdatedState, reply.ServerTime);
  };
}

// ---- The war

void AllianceWarsServiceOnline::Evaluate(Id playerAllianceId,
                                         Engine::Callback<void(const std::shared_ptr<AllianceWarsEventData>&)> found,
                                         Done missing, Failed failed) {
  Client::TEvaluateAllianceWarRequest request;
  request.SendConfig = true;
  request.InitializingGame = std::exchange(_isInitializingGame, false);
  Call<Client::AllianceWarEvaluate>(
      request, {.Group = AllianceWars, .Priority = Immediate, .ShouldReportOnce = true},
      Engine::Bind(this,
                   [this, allianceId = playerAllianceId, found = std::move(found),
                    missing = std::move(missing)](const Client::TEvaluateAllianceWarResponse& response) {
                     if (response.EvaluationResult.empty()) return missing();
                     found(std::make_shared<AllianceWarsEventData>(response.EvaluationResult.front(), allianceId,
                                                                   _playerBuffs, _enemyBuffs));
                   }),
      std::move(failed));
}

void AllianceWarsServiceOnline::GetWarStateData(
    Id eventId, Id allianceId, Engine::Callback<void(const Client::TAllianceWarStateEntry*, int64_t serverTime)> found,
    Failed failed) {
  Client::TGetAllianceWarStateRequest request;
  Client::TAllianceWarStateRequestEntry& entry = request.Events.emplace_back();
  entry.Identifier = eventId;
  entry.AlliancesWarMaps = {allianceId};
  using Reply = Client::TypedParsedServiceResponse<Client::TGetAllianceWarStateResponse>;
  Call<Client::AllianceWarGetState>(
      request, {.Group = AllianceWars, .Priority = Immediate},
      Engine::Bind(this,
                   [this, found = std::move(found)](const Reply& reply) {
                     const auto response = reply.ServiceResponse();
                     const bool isThere =
                         response && !response->Events.empty() && response->Events.front().WarGroup.IsSet();
                     found(isThere ? &response->Events.front() : nullptr, reply.ServerTime);
                     const auto pusher = _parent.Get<AllianceWarsPusherService>();
                     if (isThere && pusher) pusher->RepeatUpdatesSince(reply.ServerTime);
                   }),
      std::move(failed));
}

void AllianceWarsServiceOnline::Enlist(Id eventId, Done enlisted, Failed failed) {
  Client::TEnlistAllianceOnWarRequest request;
  request.EventId = eventId;
  Call<Client::AllianceWarEnlist>(request, {.Group = AllianceWars, .AfterLostResponse = CallRules::FailThenReload},
                                  std::move(enlisted), std::move(failed));
}

// ---- Nodes

void AllianceWarsServiceOnline::AssignToNode(Id eventId, Id warGroupId, Id nodeId,
                                             const std::map<int32_t, std::vector<std::string>>& teams,
                                             NodeListener assigned, Failed failed) {
  auto request = AtNode<Client::TAllianceWarAssignTeamOnNodeRequest>(eventId, warGroupId, nodeId);
  request.DefenderTeams = teams;
  Call<Client::AllianceWarAssignTeamOnNode>(
      request, {.Group = AllianceWars},
      MakeNodeListener<Client::TAllianceWarAssignTeamOnNodeResponse>(std::move(assigned)), std::move(failed));
}

void AllianceWarsServiceOnline::RemoveNodeDefenders(Id eventId, Id warGroupId, Id nodeId, Id defenderId,
                                                    NodeListener removed, Failed failed) {
  auto request = AtNode<Client::TAllianceWarRemoveDefendersRequest>(eventId, warGroupId, nodeId);
  request.DefenderId = defenderId;
  Call<Client::AllianceWarRemoveTeamOnNode>(
      request, {.Group = AllianceWars, .AfterLostResponse = CallRules::FailThenReload},
      MakeNodeListener<Client::TAllianceWarRemoveDefendersResponse>(std::move(removed)), std::move(failed));
}

void AllianceWarsServiceOnline::ReorderDefenders(Id eventId, Id warGroupId, Id nodeId,
                                                 const std::vector<int32_t>& teamsOrder, NodeListener reordered,
                                                 Failed failed) {
  auto request = AtNode<Client::TAllianceWarReorderTeamsRequest>(eventId, warGroupId, nodeId);
  request.TeamsOrder = teamsOrder;
  // Sent once: the order is relative to the current one, so a repeated call would change it again.
  Call<Client::ReorderTeamOnNode>(
      request, {.Group = AllianceWars, .ShouldReportFirst = true, .AfterLostResponse = CallRules::FailThenReload},
      MakeNodeListener<Client::TAllianceWarReorderTeamsResponse>(std::move(reordered)), std::move(failed));
}

void AllianceWarsServiceOnline::UpdateNodeRestriction(Id eventId, Id warGroupId, Id nodeId, ERoleInAlliance role,
                                                      NodeListener updated) {
  auto request = AtNode<Client::TAllianceWarUnlockNodeRequest>(eventId, warGroupId, nodeId);
  request.RoleId = RoleInAllianceMethods::FromERoleInAlliance(role);
  Call<Client::AllianceWarUnlockNodeForRole>(
      request, {.Group = AllianceWars, .Priority = Immediate},
      MakeNodeListener<Client::TAllianceWarUnlockNodeResponse>(std::move(updated)));
}

// ---- Attacks

void AllianceWarsServiceOnline::StartNodeAttack(Id eventId, Id warGroupId, Id nodeId,
                                                const std::vector<std::string>& attackers,
                                                Engine::Callback<void(const Client::TBattleParameters&)> started,
                                                Failed failed) {
  auto request = AtNode<Client::TAllianceWarStartNodeAttackRequest>(eventId, warGroupId, nodeId);
  request.AttackTeam = attackers;
  Call<Client::StartNodeAttack>(request, {.Group = AllianceWars}, std::move(started), std::move(failed));
}

void AllianceWarsServiceOnline::FinishNodeAttack(
    EndedBattle battle,
    Engine::Callback<void(const Client::TAllianceWarEndNodeAttackResponse&, int64_t serverTime)> finished,
    Failed failed) {
  EndBattleRequest(
      std::move(battle), {.Group = AllianceWars},
      [finished = std::move(finished)](const Client::TypedParsedServiceResponse<Client::TBattleResume>& reply) {
        const auto response = reply.ServiceResponse();
        finished(response ? *response->BattleData->AllianceWarEndNodeAttackResponse
                          : Client::TAllianceWarEndNodeAttackResponse::None(),
                 reply.ServerTime);
      },
      std::move(failed));
}

void AllianceWarsServiceOnline::ForceNotifyStartNodeAttackError() {
  const auto error =
      Client::ErrorResponse::Refusal(Client::TECustomErrorType::ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE);
  NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(AllianceWars, &error, nullptr));
}

void AllianceWarsServiceOnline::UpgradeAttackBuff(Id eventId, Id warGroupId, Id buffId, int32_t contribution,
                                                  AttackBuffContributionDelegate upgraded, Failed failed) {
  auto request = InWar<Client::TAllianceWarBuffRequest>(eventId, warGroupId);
  request.BuffId = buffId;
  request.Contribution = contribution;
  Call<Client::AllianceWarUpgradeAttackBuff>(
      request,
      {.Group = AllianceWars,
       .Priority = High,
       .ShouldReportFirst = true,
       .AfterLostResponse = CallRules::ReloadThenFail},
      [upgraded = std::move(upgraded)](const Client::TAllianceWarBuffResponse& response) {
        upgraded(response.BuffId, response.TotalContributions);
      },
      std::move(failed));
}

// ---- Scores, rewards, log

void AllianceWarsServiceOnline::RequestPlayerState(Id eventId, Id warGroupId,
                                                   Engine::Callback<void(int32_t coinsCollected)> callback,
                                                   Done failed) {
  Client::TGetAllianceWarPlayerStateRequest request;
  request.EventId = eventId;
  request.GroupId = warGroupId;
  Call<Client::AllianceWarGetPlayerState>(
      request, {.Group = AllianceWars, .Priority = High},
      [callback = std::move(callback)](const Client::TWarPlayerState& response) { callback(response.CoinsCollected); },
      std::move(failed));
}

static std::shared_ptr<AllianceWarsInvasionResult> ResultOf(const Client::TGetAllianceWarOverallScoreResponse& response,
                                                            int32_t invasionNumber, const std::string& allianceId) {
  const auto results = response.InvasionsResults.find(invasionNumber);
  if (results == response.InvasionsResults.end()) return nullptr;
  const auto own = std::ranges::find_if(results->second, [&](const Client::TWarCurrentInvasion& invasion) {
    return invasion.AllianceA == allianceId || invasion.AllianceB == allianceId;
  });
  return own == results->second.end() ? nullptr : std::make_shared<AllianceWarsInvasionResult>(*own, allianceId);
}

void AllianceWarsServiceOnline::GetInvasionResult(
    Id eventId, Id warGroupId, int32_t invasionNumber, Id playerAllianceId,
    Engine::Callback<void(const std::shared_ptr<AllianceWarsInvasionResult>&)> callback) {
  auto request = InWar<Client::TGetAllianceWarOverallScoreRequest>(eventId, warGroupId);
  request.MaxPlayers = 0;
  Call<Client::AllianceWarOverallScore>(request, {.Group = AllianceWars, .Priority = Immediate},
                                        [invasionNumber, allianceId = playerAllianceId, callback = std::move(callback)](
                                            const Client::TGetAllianceWarOverallScoreResponse& response) {
                                          callback(ResultOf(response, invasionNumber, allianceId));
                                        });
}

void AllianceWarsServiceOnline::GetOverallScore(
    Id eventId, Id warGroupId, const Alliances& alliances, int32_t maxPlayers,
    Engine::Callback<void(const std::shared_ptr<WarOverallScoreStateInfo>&)> callback) {
  auto request = InWar<Client::TGetAllianceWarOverallScoreRequest>(eventId, warGroupId);
  request.MaxPlayers = maxPlayers;
  Call<Client::AllianceWarOverallScore>(
      request, {.Group = AllianceWars, .Priority = Immediate},
      [alliances, callback = std::move(callback)](const Client::TGetAllianceWarOverallScoreResponse& response) {
        callback(std::make_shared<WarOverallScoreStateInfo>(response, alliances));
      });
}

void AllianceWarsServiceOnline::ClaimWarResultRewards(Id eventId, Id warGroupId,
                                                      Engine::Callback<void(const Drops&)> claimed, Failed failed) {
  Call<Client::AllianceWarClaimRewards>(
      InWar<Client::TAllianceWarClaimRequest>(eventId, warGroupId),
      {.Group = AllianceWars, .Priority = Immediate, .AfterLostResponse = CallRules::ReloadThenFail},
      [claimed = std::move(claimed)](const Client::TAllianceWarClaimResponse& response) {
        claimed(GIItemDropEntity::Parse(response.ItemDrops));
      },
      std::move(failed));
}

void AllianceWarsServiceOnline::GetWarLog(EAllianceWarsPhase phase, Id warGroupId, int64_t olderThan,
                                          Engine::Callback<void(const Client::TAllianceWarLogResponse&)> callback,
                                          Failed failed) {
  Client::TAllianceWarLogRequest request;
  request.Invasion = int32_t(phase);
  request.WarGroupId = warGroupId;
  request.SendActions = true;
  request.OlderThan = olderThan;
  Call<Client::AllianceWarLog>(request, {.Priority = Immediate}, std::move(callback), std::move(failed));
}

}  // namespace Quib
