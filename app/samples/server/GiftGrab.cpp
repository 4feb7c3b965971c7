// The game with hidden gifts. In each stage the gifts are under the first cards, the busts under the last ones.

#include "app/samples/server/GiftGrab.h"

#include "app/samples/server/Inventory.h"
#include "engine/files/Crypto.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using enum TEPlayerGiftGrabState;

struct GiftGrabRun {  // per player
  TPlayerGiftGrabStatus Status;
  bool IsRunning = false;
  int64_t Day = 0;  // the day to which TimesPlayed belongs
  int32_t TimesPlayed = 0;
};

static const TGiftGrabConfig& Rules(ServerCall& call) { return *call.World.Of<GiftGrabRules>().GiftGrabConfig; }
static GiftGrabRun& RunOf(ServerCall& call) {
  auto& run = call.Player().Of<GiftGrabRun>();
  if (call.IsNewDay(run.Day)) run.TimesPlayed = 0;
  return run;
}
static TPlayerGiftGrabStatus& Running(ServerCall& call, const std::string& instanceId, TEPlayerGiftGrabState state) {
  GiftGrabRun& run = RunOf(call);
  if (!run.IsRunning) ServerCall::Refuse(ERROR_GIFT_GRAB_NO_RUNNING_INSTANCE);
  if (run.Status.InstanceId != instanceId) ServerCall::Refuse(ERROR_GIFT_GRAB_OUTDATED_INSTANCE);
  if (run.Status.CurrentState != state) {
    ServerCall::Refuse(run.Status.CurrentState == BUSTED        ? ERROR_GIFT_GRAB_BUSTED
                       : run.Status.CurrentState == WAITING_HIT ? ERROR_GIFT_GRAB_WAITING_HIT
                                                                : ERROR_GIFT_GRAB_WAITING_CLAIM);
  }
  return run.Status;
}

static void PayFor(ServerCall& call, const TQuantifiedGameItemReferenceCurve& costs, int32_t number) {
  const auto& steps = costs.PaymentItems;
  for (const auto& item : steps.at(std::clamp(number, 1, int32_t(steps.size())))) {
    Take(call, item.ItemIdentifier, item.ItemAmount);
  }
}

static void GetRules(TGiftGrabConfigResponse& response, ServerCall& call) { response = call.World.Of<GiftGrabRules>(); }
static const Endpoint _rules("/giftGrab/getConfig", &GetRules);

static void Evaluate(TGiftGrabEvaluateResponse& response, ServerCall& call) {
  const GiftGrabRun& run = RunOf(call);
  if (run.IsRunning) response.PlayerStatus = run.Status;
  response.TimesPlayed = run.TimesPlayed;
  response.NextResetAt = call.NextMidnight();
}
static const Endpoint _evaluate("/giftGrab/evaluate", &Evaluate);

// Starts a run, or resumes one that the player has left.
static void Enter(TGiftGrabEnterResponse& response, ServerCall& call) {
  GiftGrabRun& run = RunOf(call);
  if (!run.IsRunning) {
    if (run.TimesPlayed >= Rules(call).MaxPlaysPerPeriod) ServerCall::Refuse(ERROR_GIFT_GRAB_MAX_RETRIES_EXCEEDED);
    if (run.TimesPlayed > 0) PayFor(call, *Rules(call).CostToPlayAgain, run.TimesPlayed);
    run.Status = {};
    run.Status.InstanceId = Engine::Uuid();
    run.Status.CurrentStage = Rules(call).Stages[0].Identifier;
    run.Status.TimesPlayed = ++run.TimesPlayed;
    run.IsRunning = true;
  }
  response.PlayerStatus = run.Status;
}
static const Endpoint _enter("/giftGrab/enter", &Enter);

static TItemDrop GiftOf(const std::string& itemId) {
  TItemDrop drop;
  drop.ItemId = itemId;
  drop.Amount = itemId == "gold" ? 750 : itemId.ends_with("ticket") ? 1 : 5;
  return drop;
}

static void Hit(const TGiftGrabHitRequest& request, TGiftGrabHitResponse& response, ServerCall& call) {
  TPlayerGiftGrabStatus& status = Running(call, request.InstanceId, WAITING_HIT);
  const std::vector<TGiftGrabStage>& stages = Rules(call).Stages;
  const auto stage =
      std::ranges::find_if(stages, [&](const auto& one) { return one.Identifier == status.CurrentStage; });
  const std::vector<std::string>& cards = stage->CardReferences;
  const int32_t position = request.CardPosition;
  if (position < 0 || position > 3) ServerCall::Refuse(ERROR_GIFT_GRAB_INVALID_CARD_POSITION);
  if (status.CardsChosenAtCurrentStage.contains(position)) ServerCall::Refuse(ERROR_GIFT_GRAB_CARD_ALREADY_CHOSEN);
  if (size_t(position) >= cards.size()) {
    status.CardsChosenAtCurrentStage.insert(position);
    status.CurrentState = BUSTED;
    status.BustsTaken = status.BustsTaken + 1;
    response.Result->Bust->RecoveryCost = Rules(call).RecoveryItemCost->PaymentItems.at(1);
    return;
  }
  for (int32_t other = 0; other < int32_t(cards.size()); ++other) {
    if (other != position) response.Result->Prize->UnselectedItemDrops[other] = GiftOf(cards[size_t(other)]);
  }
  response.Result->Prize->ItemDrop = status.StashedDropByStageId[stage->Identifier] = GiftOf(cards[size_t(position)]);
  status.CardsChosenAtCurrentStage = {};
  if (stage + 1 == stages.end()) {
    status.CurrentState = WAITING_CLAIM;
  } else {
    status.CurrentStage = (stage + 1)->Identifier;
  }
}
static const Endpoint _hit("/giftGrab/hit", &Hit);

static void Recover(const TGiftGrabRecoverRequest& request, ServerCall& call) {
  TPlayerGiftGrabStatus& status = Running(call, request.InstanceId, BUSTED);
  PayFor(call, *Rules(call).RecoveryItemCost, status.BustsTaken);
  status.CurrentState = WAITING_HIT;
}
static const Endpoint _recover("/giftGrab/recover", &Recover);

// Ends the run. After a bust the player gets nothing.
static void Exit(const TGiftGrabExitRequest& request, TGiftGrabExitResponse& response, ServerCall& call) {
  GiftGrabRun& run = RunOf(call);
  const TPlayerGiftGrabStatus& status = Running(call, request.InstanceId, run.Status.CurrentState);
  if (status.CurrentState != BUSTED) {
    for (const auto& [stage, drop] : status.StashedDropByStageId) {
      Drop(call, drop.ItemId, drop.Amount);
      response.ItemDrops.push_back(drop);
    }
  }
  run.IsRunning = false;
}
static const Endpoint _exit("/giftGrab/exit", &Exit);

}  // namespace Quib::Samples
