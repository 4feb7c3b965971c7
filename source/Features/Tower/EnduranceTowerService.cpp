#include "source/Features/Tower/EnduranceTowerService.h"

#include "protocol/battle_finish.h"
#include "protocol/endpoints/battle.h"
#include "protocol/error_codes.h"
#include "protocol/tower_operations.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Tower/EnduranceTowerEvaluation.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<EnduranceTowerService> _entry(46);
static constexpr CallRules _rules{.Group = EServiceErrorGroup::EnduranceTower};
static constexpr CallRules _rulesWithReload{.Group = EServiceErrorGroup::EnduranceTower,
                                            .AfterLostResponse = CallRules::ReloadThenFail};

static bool IsInBattle() { return The<QuibStateManager>()->IsInVadovState(); }

// ---- The towers and the player's state in them

EnduranceTowerEvaluation::EnduranceTowerEvaluation(const TEvaluateEnduranceTowerResponse& response, bool sendConfig)
    : SendConfig(sendConfig) {
  for (const TPlayerEnduranceTowerEvent& event : response.ActiveEvents) {
    ActiveEvents[event.EventId] = EnduranceTowerPlayerEventInfo(event);
  }
  if (!sendConfig) return;
  for (const TEnduranceTower& tower : response.EnduranceTowers) {
    EnduranceTowers[tower.Id] = std::make_shared<EnduranceTowerInfo>(tower);
  }
  for (const TEnduranceTowerLiveOpsEvent& record : response.EventConfigs) {
    const auto tower = EnduranceTowers.find(record.EnduranceTowerId);
    if (tower == EnduranceTowers.end()) {
      QuibDebug::LogError("No endurance tower found for this id. TowerId: " + std::string(record.EnduranceTowerId) +
                          ". We will not generate the EventInfo. EventId: " + std::string(record.Id));
      continue;
    }
    const Event event = Events[record.Id] = MakeItem<EnduranceTowerEventInfo>(record);
    event->EnduranceTower = tower->second;
  }
  for (const TOfferCardsFloors& offers : response.OfferCardsByFloorId) {
    EventStoreOffers[offers.EventId] = EnduranceTowerEventStoreOffers(offers);
  }
}

void EnduranceTowerService::Evaluate(bool sendConfig, bool isSilent,
                                     Engine::Callback<void(const EnduranceTowerEvaluation&)> callback, Done failed) {
  if (IsInBattle()) return;
  TEvaluateEnduranceTowerRequest request;
  request.SendConfig = sendConfig;
  auto handleResponse = [sendConfig, callback](const TEvaluateEnduranceTowerResponse& response) {
    callback(EnduranceTowerEvaluation(response, sendConfig));
  };
  Call<EnduranceTowerEvaluate>(request, isSilent ? CallRules() : _rules, handleResponse, std::move(failed));
}

void EnduranceTowerService::GetState(Id eventId, Engine::Callback<void(const State&)> callback, Done failed) {
  if (IsInBattle()) return;
  TGetEnduranceTowerStateRequest request;
  request.EventId = eventId;
  auto handleResponse = [callback](const TGetEnduranceTowerStateResponse& response) {
    callback(std::make_shared<EnduranceTowerState>(*response.EnduranceTowerStates, response.NewTowerState));
  };
  Call<EnduranceTowerGetState>(request, {.Group = EServiceErrorGroup::EnduranceTower, .Priority = RequestQueue::High},
                               handleResponse, std::move(failed));
}

void EnduranceTowerService::RequestHeal(const EnduranceTowerHeal& heal, Done healed, Done failed) {
  if (IsInBattle()) return;
  TEnduranceTowerReviveRequest request;
  request.EventId = heal.EventId;
  request.CharacterId = heal.CharacterId;
  request.ItemId = heal.ItemId;
  request.ReviveCurveCounter = heal.ReviveCounter;
  request.PredefinedAttacker = heal.IsPredefinedAttacker;
  Call<EnduranceTowerRevive>(request, _rulesWithReload, std::move(healed), std::move(failed));
}

void EnduranceTowerService::RequestClaimStash(Id eventId, Id stageId,
                                              Engine::Callback<void(const Drops&, const State&)> claimed,
                                              FailureListener failed) {
  TEnduranceTowerClaimStashRequest request;
  request.EventId = eventId;
  request.CurrentStageId = stageId;
  auto handleResponse = [claimed](const TEnduranceTowerClaimStashResponse& response) {
    claimed(GIItemDropEntity::Parse(response.ItemDrops),
            std::make_shared<EnduranceTowerState>(*response.EnduranceTowerState, false));
  };
  Call<EnduranceTowerClaimStash>(request, _rulesWithReload, handleResponse, std::move(failed));
}

// ---- Battles

void EnduranceTowerService::RequestStartBattle(Ids attackers, Id eventId, Id stageId, Started started, Done refused) {
  TEnduranceTowerStartBattleRequest request;
  request.EventId = eventId;
  request.StageId = stageId;
  request.Attackers = std::move(attackers);
  auto handleStart = [this, started](const TBattleParameters& parameters) {
    StoreBattle("Endurance Tower", parameters);
    started(parameters);
  };
  Call<EnduranceTowerStartBattle>(request, _rules, Engine::Bind(this, handleStart), std::move(refused));
}

// The rewards for the victory are listed first, then what has been added to the stash.
void EnduranceTowerService::RequestEndBattle(EndedBattle battle, RewardsListener finished, Done failed) {
  auto handleResponse = [finished](const TBattleResume& response) {
    const TEnduranceTowerFinishBattleResponse& result = *response.BattleData->EnduranceTowerFinishBattleResponse;
    Drops rewards = GIItemDropEntity::Parse(result.ItemDrops);
    const Drops stash = GIItemDropEntity::Parse(result.StashDrops);
    rewards.insert(rewards.end(), stash.begin(), stash.end());
    finished(rewards);
  };
  EndBattleRequest(std::move(battle), _rules, handleResponse, std::move(failed));
}

void EnduranceTowerService::ForceInDevelopmentError() {
  const auto error = ErrorResponse::Refusal(TECustomErrorType::ERROR_INVALID_BATTLE);
  NotifyCriticalError(
      *ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::EnduranceTower, &error, nullptr));
}

}  // namespace Quib
