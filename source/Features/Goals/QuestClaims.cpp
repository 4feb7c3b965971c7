// The player's claims. The reward is shown at once; claims that follow each other closely are sent together.

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;
using Morvent::EventProxy;

static constexpr double _secondsBetweenClaims = 2;

// ---- Claiming

void DailyGoalsAndQuestsService::ClaimQuest(const Quest& quest, Engine::Callback<void(bool)> shown) {
  const bool canBeClaimed = DailyGoalOrQuestInfo::IsValidDailyGoalOrQuest(quest.get());
  if (!canBeClaimed || !_claims.try_emplace(quest->UniqueId, Claim{quest, {}}).second) return shown(false);
  IsClaimingQuestAsync = true;
  _questsWaitingForClaim.push_back(quest->UniqueId);
  _nextExecuteClaimTime = Engine::Time::Real() + _secondsBetweenClaims;
  EventProxy::StartCoroutine(ShowClaimed(quest, std::move(shown)));
}

Engine::Routine DailyGoalsAndQuestsService::ShowClaimed(Quest quest, Engine::Callback<void(bool)> shown) {
  co_await Engine::NextFrame();
  quest->State = EGoalQuestState::Claimed;
  _responseCache.UpdateQuestStatus(quest->UniqueId, TEQuestState::COMPLETED);
  MainHudQuestInfo = GetMainHudQuest();
  if (!_scheduledClaim.IsRunning()) _scheduledClaim = EventProxy::StartCoroutine(ScheduleClaim());
  shown(true);
  const auto claim = _claims.find(quest->UniqueId);
  if (claim != _claims.end()) PredictRewards(claim->second);  // otherwise the server has already given the rewards
}

void DailyGoalsAndQuestsService::PredictRewards(Claim& claim) {
  claim.Predicted = claim.Claimed->Rewards;
  if (_eventQuestService->IsPremiumBattlePass) {
    const auto& premium = claim.Claimed->PremiumRewards;
    claim.Predicted.insert(claim.Predicted.end(), premium.begin(), premium.end());
  }
  _inventoryService->AddPredictedItems(claim.Predicted);
}

// ---- Sending the claims

// Rewards can't be claimed after the end of the day or of the event, so the claims must be sent before.
bool DailyGoalsAndQuestsService::EndsSoon() const {
  const auto isNear = [now = ServerTime()](int64_t end) {
    return end > now && end - now <= int64_t(1000 * _secondsBetweenClaims);
  };
  return isNear(NextResetDailyGoalsTimestamp) ||
         std::ranges::any_of(_eventQuestService->GetEventQuestsCached(false), isNear, &EventQuestInfo::EndDate);
}

Engine::Routine DailyGoalsAndQuestsService::ScheduleClaim() {
  co_await Engine::Until([this] { return Engine::Time::Real() >= _nextExecuteClaimTime || EndsSoon(); });
  ExecuteClaim();
}

void DailyGoalsAndQuestsService::ExecuteClaim() {
  EventProxy::StopCoroutine(_scheduledClaim);
  if (_questsWaitingForClaim.empty()) return;
  const Ids questIds = std::exchange(_questsWaitingForClaim, {});
  TClaimQuestsRewardsRequest request;
  request.Quests = questIds;
  ++_claimRequestCounter;
  auto handleReply = [this, questIds](const ClaimReply& reply) { ApplyClaims(questIds, reply); };
  auto handleFailure = [this, questIds](const ErrorResponse& error) {
    if (error.MayHaveBeenExecuted()) {  // the server may have given the reward
      NotifyFailure(EServiceErrorGroup::DailyQuestsAndQuests, error);
      _claimsWithoutResponse.insert(questIds.begin(), questIds.end());
    }
    _hasShownFailure |= error.IsShownToPlayer;
    RollBack(questIds);
    EndRequest();
  };
  Call<ClaimQuestsRewards>(
      request,
      {.Priority = RequestQueue::High, .ShouldApplyChanges = false, .AfterLostResponse = CallRules::FailThenReload},
      Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, std::move(handleFailure)));
}

// Refused rewards are removed first, because the reply then sets the player's actual amounts.
void DailyGoalsAndQuestsService::ApplyClaims(const Ids& questIds, const ClaimReply& reply) {
  if (const auto response = reply.ServiceResponse()) RollBack(response->FailedQuests);
  for (const std::string& id : questIds) _claims.erase(id);
  _parent.PassOnChanges(reply);
  const std::vector<TRequestItemDrop>& drops = reply.RequestItemDrops();
  if (std::ranges::any_of(drops, [](const TRequestItemDrop& drop) { return drop.PlayerGadget.IsSet(); })) {
    Morvent::MessageRouter::RaiseMessage(GadgetRewardsMessage{drops});
  }
  EndRequest();
}

void DailyGoalsAndQuestsService::RollBack(const Ids& refused) {
  for (const std::string& id : refused) {
    _questsFailedToClaim.push_back(id);
    const auto claim = _claims.extract(id);
    if (!claim) continue;
    _inventoryService->RemovePredictedItems(claim.mapped().Predicted);
    claim.mapped().Claimed->State = EGoalQuestState::Claimable;
    _responseCache.UpdateQuestStatus(id, TEQuestState::CLAIMABLE);
  }
}

static void ShowFailure() {
  constexpr auto code = TECustomErrorType::ERROR_QUEST_REWARD;
  BaseServiceErrorHandler::SendErrorMessage(
      {.Behaviour = EErrorBehaviour::CriticalError,
       .Service = EServiceErrorGroup::DailyQuestsAndQuests,
       .Code = int32_t(code),
       .Message = "claim_error_message",
       .Title = "claim_error_title",
       .ErrorConfigData = BaseServiceErrorHandler::ConfigFor(code, DefaultErrorType::NONE)});
}

void DailyGoalsAndQuestsService::EndRequest() {
  if (--_claimRequestCounter > 0) return;
  const Ids refused = std::exchange(_questsFailedToClaim, {});
  const bool hasShownFailure = std::exchange(_hasShownFailure, false);
  if (refused.empty()) {
    OnClaimSuccess.Raise();
  } else {
    const auto hasNoResponse = [this](const std::string& id) { return _claimsWithoutResponse.contains(id); };
    if (!hasShownFailure && !std::ranges::all_of(refused, hasNoResponse)) ShowFailure();
    _timeStamp = 0;  // loads all quests again: the claims have hidden the true states in earlier responses
    _inventoryService->UpdatePlayerModels({});  // the server may have given the rewards although the request failed
    OnClaimFailure.Raise(refused);
  }
  if (!_questsWaitingForClaim.empty()) return ExecuteClaim();
  IsClaimingQuestAsync = false;
  _inventoryService->SyncPredictedPlayerItems();
  LoadQuestsAsync();
}

}  // namespace Quib
