// The event in which characters collect rewards by themselves. Each claim brings the same here.

#include "app/samples/server/Inventory.h"
#include "protocol/home_screen.h"
#include "protocol/mission_requests.h"

namespace Quib::Samples {

using namespace Client;

struct Expedition : TMissionsEvaluateResponse {
  Expedition() : TMissionsEvaluateResponse(Authored<TMissionsEvaluateResponse>("missions")) {}
  TIdleMissionPlayerState& State() { return *PlayerIdleState; }
};

static Expedition& Of(Visit& visit, const std::string& eventKey) {
  auto& expedition = visit.Player().Of<Expedition>();
  if (eventKey != expedition.State().EventKey) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_INVALID_PARAMETERS);
  return expedition;
}

static void Evaluate(TMissionsEvaluateResponse& told, Visit& visit) { told = visit.Player().Of<Expedition>(); }
static const Answer _evaluate("/missions/evaluate", &Evaluate);

static void Assign(const TMissionsAssignToonsRequest& asked, TMissionsAssignToonsResponse& told, Visit& visit) {
  auto& state = Of(visit, asked.EventKey).State();
  state.EventSlotRewards = {};
  for (const auto& [slot, character] : asked.CharacterIds) {
    state.EventSlotRewards[slot].AssignedToon = character;
    state.EventSlotRewards[slot].LastAssignedTimestamp = visit.Time;
  }
  told.PlayerSlots = state.EventSlotRewards;
  told.Seed = state.Seed = state.Seed + 1;
}
static const Answer _assign("/missions/assignToons", &Assign);

template <class Asked, class Told>
static void Claim(const Asked& asked, Told& told, Visit& visit) {
  auto& state = Of(visit, asked.EventKey).State();
  state.LastInteractionTimestamp = visit.Time;
  for ([[maybe_unused]] const auto& slot : state.EventSlotRewards) Drop(visit, "gold", 25);
  told.PlayerSlots = state.EventSlotRewards;
  told.Seed = state.Seed = state.Seed + 1;
}
static const Answer _claim("/missions/claimRewards",
                           &Claim<TMissionsClaimRewardsRequest, TMissionsClaimRewardsResponse>);
static const Answer _quickClaim("/missions/quickClaimRewards",
                                &Claim<TMissionsQuickClaimRewardsRequest, TMissionsQuickClaimRewardsResponse>);

static const Answer _homeSlots("/homescreen/slot/list", THomeScreenSlotResponse::Own, "home_slots");

}  // namespace Quib::Samples
