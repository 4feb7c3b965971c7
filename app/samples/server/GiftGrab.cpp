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

static const TGiftGrabConfig& Rules(Visit& visit) { return *visit.World.Of<GiftGrabRules>().GiftGrabConfig; }
static GiftGrabRun& RunOf(Visit& visit) {
  auto& run = visit.Player().Of<GiftGrabRun>();
  if (visit.IsNewDay(run.Day)) run.TimesPlayed = 0;
  return run;
}
static TPlayerGiftGrabStatus& Running(Visit& visit, const std::string& instanceId, TEPlayerGiftGrabState state) {
  GiftGrabRun& run = RunOf(visit);
  if (!run.IsRunning) Visit::Refuse(ERROR_GIFT_GRAB_NO_RUNNING_INSTANCE);
  if (run.Status.InstanceId != instanceId) Visit::Refuse(ERROR_GIFT_GRAB_OUTDATED_INSTANCE);
  if (run.Status.CurrentState != state) {
    Visit::Refuse(run.Status.CurrentState == BUSTED        ? ERROR_GIFT_GRAB_BUSTED
                  : run.Status.CurrentState == WAITING_HIT ? ERROR_GIFT_GRAB_WAITING_HIT
                                                           : ERROR_GIFT_GRAB_WAITING_CLAIM);
  }
  return run.Status;
}

static void PayFor(Visit& visit, const TQuantifiedGameItemReferenceCurve& costs, int32_t number) {
  const auto& steps = costs.PaymentItems;
  for (const auto& item : steps.at(std::clamp(number, 1, int32_t(steps.size())))) {
    Take(visit, item.ItemIdentifier, item.ItemAmount);
  }
}

static void TellRules(TGiftGrabConfigResponse& told, Visit& visit) { told = visit.World.Of<GiftGrabRules>(); }
static const Answer _rules("/giftGrab/getConfig", &TellRules);

static void Evaluate(TGiftGrabEvaluateResponse& told, Visit& visit) {
  const GiftGrabRun& run = RunOf(visit);
  if (run.IsRunning) told.PlayerStatus = run.Status;
  told.TimesPlayed = run.TimesPlayed;
  told.NextResetAt = visit.NextMidnight();
}
static const Answer _evaluate("/giftGrab/evaluate", &Evaluate);

// Starts a run, or resumes one that the player has left.
static void Enter(TGiftGrabEnterResponse& told, Visit& visit) {
  GiftGrabRun& run = RunOf(visit);
  if (!run.IsRunning) {
    if (run.TimesPlayed >= Rules(visit).MaxPlaysPerPeriod) Visit::Refuse(ERROR_GIFT_GRAB_MAX_RETRIES_EXCEEDED);
    if (run.TimesPlayed > 0) PayFor(visit, *Rules(visit).CostToPlayAgain, run.TimesPlayed);
    run.Status = {};
    run.Status.InstanceId = Engine::Uuid();
    run.Status.CurrentStage = Rules(visit).Stages[0].Identifier;
    run.Status.TimesPlayed = ++run.TimesPlayed;
    run.IsRunning = true;
  }
  told.PlayerStatus = run.Status;
}
static const Answer _enter("/giftGrab/enter", &Enter);

static TItemDrop GiftOf(const std::string& itemId) {
  TItemDrop drop;
  drop.ItemId = itemId;
  drop.Amount = itemId == "gold" ? 750 : itemId.ends_with("ticket") ? 1 : 5;
  return drop;
}

static void Hit(const TGiftGrabHitRequest& asked, TGiftGrabHitResponse& told, Visit& visit) {
  TPlayerGiftGrabStatus& status = Running(visit, asked.InstanceId, WAITING_HIT);
  const std::vector<TGiftGrabStage>& stages = Rules(visit).Stages;
  const auto stage =
      std::ranges::find_if(stages, [&](const auto& one) { return one.Identifier == status.CurrentStage; });
  const std::vector<std::string>& cards = stage->CardReferences;
  const int32_t position = asked.CardPosition;
  if (position < 0 || position > 3) Visit::Refuse(ERROR_GIFT_GRAB_INVALID_CARD_POSITION);
  if (status.CardsChosenAtCurrentStage.contains(position)) Visit::Refuse(ERROR_GIFT_GRAB_CARD_ALREADY_CHOSEN);
  if (size_t(position) >= cards.size()) {
    status.CardsChosenAtCurrentStage.insert(position);
    status.CurrentState = BUSTED;
    status.BustsTaken = status.BustsTaken + 1;
    told.Result->Bust->RecoveryCost = Rules(visit).RecoveryItemCost->PaymentItems.at(1);
    return;
  }
  for (int32_t other = 0; other < int32_t(cards.size()); ++other) {
    if (other != position) told.Result->Prize->UnselectedItemDrops[other] = GiftOf(cards[size_t(other)]);
  }
  told.Result->Prize->ItemDrop = status.StashedDropByStageId[stage->Identifier] = GiftOf(cards[size_t(position)]);
  status.CardsChosenAtCurrentStage = {};
  if (stage + 1 == stages.end()) {
    status.CurrentState = WAITING_CLAIM;
  } else {
    status.CurrentStage = (stage + 1)->Identifier;
  }
}
static const Answer _hit("/giftGrab/hit", &Hit);

static void Recover(const TGiftGrabRecoverRequest& asked, Visit& visit) {
  TPlayerGiftGrabStatus& status = Running(visit, asked.InstanceId, BUSTED);
  PayFor(visit, *Rules(visit).RecoveryItemCost, status.BustsTaken);
  status.CurrentState = WAITING_HIT;
}
static const Answer _recover("/giftGrab/recover", &Recover);

// Ends the run. After a bust the player gets nothing.
static void Exit(const TGiftGrabExitRequest& asked, TGiftGrabExitResponse& told, Visit& visit) {
  GiftGrabRun& run = RunOf(visit);
  const TPlayerGiftGrabStatus& status = Running(visit, asked.InstanceId, run.Status.CurrentState);
  if (status.CurrentState != BUSTED) {
    for (const auto& [stage, drop] : status.StashedDropByStageId) {
      Drop(visit, drop.ItemId, drop.Amount);
      told.ItemDrops.push_back(drop);
    }
  }
  run.IsRunning = false;
}
static const Answer _exit("/giftGrab/exit", &Exit);

}  // namespace Quib::Samples
