// Crates: their delivery, their defence in banks, their opening; events with more crates; and crates that are opened
// with stars.

#include "app/samples/server/Crates.h"

#include <algorithm>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/RewardInfos.h"
#include "engine/files/Crypto.h"
#include "protocol/crate_injection.h"
#include "protocol/deliveries.h"
#include "protocol/envelope.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "protocol/solo_crates.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

static constexpr int64_t _hour = 3'600'000;

PlayerCrates::PlayerCrates() {
  for (const char* id : {"crate_1", "crate_2", "crate_3"}) {
    TSharedCrate& crate = All.emplace_back();
    crate.Id = id;
    crate.ItemId = "crate_wood";
    crate.CrateState = TECrateState::UNASSIGNED;
  }
}

std::vector<TSharedCrate>& CratesOf(ServerCall& call) {
  auto& crates = call.Player().Of<PlayerCrates>().All;
  std::erase_if(crates, [&](const TSharedCrate& crate) {  // the thief has opened it
    return crate.CrateContestState == TECrateContestState::REVENGE_AVAILABLE && crate.ReadyAtMillis <= call.Time;
  });
  for (TSharedCrate& crate : crates) {
    if (crate.OwnerId.empty()) crate.OwnerId = call.Player().Id;
  }
  return crates;
}
static TSharedCrate& Crate(ServerCall& call, const std::string& id) {
  auto& crates = CratesOf(call);
  const auto crate = std::ranges::find_if(crates, [&](const TSharedCrate& one) { return one.Id == id; });
  const bool isOwn = crate != crates.end() && crate->OwnerId == call.Player().Id;  // else another player stole it
  if (!isOwn) ServerCall::Refuse(ERROR_RECIPE_CRATE_NOT_FOUND, id);
  return *crate;
}
static const TListModelsResponse& Models(ServerCall& call) { return call.World.Of<Catalogue>().Models; }

static const TCrate* KindOf(ServerCall& call, const std::string& itemId) {
  const auto& kinds = Models(call).CrateListResponse->CrateList;
  const auto kind = std::ranges::find_if(kinds, [&](const TCrate& one) { return one.Id == itemId; });
  return kind == kinds.end() ? nullptr : &*kind;
}

static void ReportChange(ServerCall& call, const TSharedCrate& crate) {
  call.Changes.ModifiedSharedModels->SharedCrateListResponse->SharedCrateList.push_back(crate);
}
std::string GiveCrate(ServerCall& call, const std::string& itemId) {
  TSharedCrate crate;
  crate.Id = Engine::Uuid();
  crate.ItemId = itemId;
  crate.OwnerId = call.Player().Id;
  crate.CrateState = TECrateState::UNASSIGNED;
  call.Player().Of<PlayerCrates>().All.push_back(crate);
  ReportChange(call, crate);
  return crate.Id;
}

static void GetShared(TListSharedModelsResponse& response, ServerCall& call) {
  response.SharedCrateListResponse->SharedCrateList = CratesOf(call);
}
static const Endpoint _shared("/sharedmodel/listSharedModels", &GetShared);

static void GetCrates(TListSharedCrateResponse& response, ServerCall& call) {
  response.SharedCrateList = CratesOf(call);
}
static const Endpoint _crates("/crate/listSharedCrates", &GetCrates);

// ---- Events with more crates: one each day. Its crates are delivered during two periods, the waves

static int64_t MidnightBefore(int64_t time) { return time - time % (24 * _hour); }
static constexpr const char* _festivalCrates[] = {"festival_crate_1", "festival_crate_2", "crate_gold"};
static constexpr int64_t _waves[] = {1 * _hour, 11 * _hour};  // since midnight; each lasts an hour

static void GetInjections(TListCrateInjectionEventConfigsResponse& response, ServerCall& call) {
  TCrateInjectionEventConfig& event = response.Events.emplace_back();
  event.Identifier = "golden_day";
  event.Priority = 1;
  event.StartTimestamp = MidnightBefore(call.Time);
  event.EndTimestamp = call.NextMidnight();
  event.CrateIds.assign(std::begin(_festivalCrates), std::end(_festivalCrates));
  event.AssetMap[TEAssetType::ICON] = "golden_day_picture";
  event.AssetMap[TEAssetType::BACKGROUND] = "golden_day_ground";
  event.LocalizationKeysMap["TITLE"] = "golden_day";
  event.LocalizationKeysMap["SHORT_DESCRIPTION"] = "golden_day_promo";
  event.LocalizationKeysMap["DESCRIPTION"] = "golden_day_description";
}
static const Endpoint _injections("/crateinjection/getEvents", &GetInjections);

static void GetWaves(TListCrateInjectionWavesResponse& response, ServerCall& call) {
  for (const int64_t start : _waves) {
    TCrateInjectionWave& wave = response.Waves.emplace_back();
    wave.EventIdentifier = "golden_day";
    wave.StartTimestamp = MidnightBefore(call.Time) + start;
    wave.EndTimestamp = wave.StartTimestamp + _hour;
  }
}
static const Endpoint _getWaves("/crateinjection/getWaves", &GetWaves);

// Returns the kind of crate for a delivery slot. During a wave the slots get different kinds.
static const char* KindToDeliver(int64_t time, size_t place) {
  const bool isWave = std::ranges::any_of(_waves, [since = time - MidnightBefore(time)](int64_t start) {
    return start <= since && since <= start + _hour;
  });
  return isWave ? _festivalCrates[place % std::size(_festivalCrates)] : "crate_wood";
}

// ---- Deliveries: a slot gets a new crate one hour after the last one was taken

static std::vector<TPlayerDeliverySlot>& SlotsOf(ServerCall& call) {
  return call.Player().Of<Inventory>().Items.PlayerDeliverySlotListResponse->PlayerDeliverySlotList;
}
static void ReportChange(ServerCall& call, const TPlayerDeliverySlot& slot) {
  call.Changes.ModifiedPlayerModels->PlayerDeliverySlotListResponse->PlayerDeliverySlotList.push_back(slot);
}

static void Deliver(THandleDeliveriesResponse& response, ServerCall& call) {
  for (TPlayerDeliverySlot& slot : SlotsOf(call)) {
    if (!slot.StoredCrate.empty() || slot.NextDeliveryTime > call.Time) continue;
    slot.StoredCrate = GiveCrate(call, KindToDeliver(call.Time, response.CratesDelivered.size()));
    ReportChange(call, slot);
    response.SlotsChanged.push_back(slot);
    response.CratesDelivered.push_back(Crate(call, slot.StoredCrate));
  }
}
static const Endpoint _deliver("/crate/v1/handleDeliveries", &Deliver);

static void EmptySlotOf(ServerCall& call, const std::string& crateId) {
  for (TPlayerDeliverySlot& slot : SlotsOf(call)) {
    if (slot.StoredCrate != crateId) continue;
    slot.StoredCrate = "";
    slot.NextDeliveryTime = call.Time + _hour;
    ReportChange(call, slot);
  }
}

// ---- Banks

static void SetBlocked(ServerCall& call, const TSharedCrate& crate, bool isBlocked) {
  auto& blocked = call.Player().Of<PlayerGadgets>().Blocked;
  for (const std::string& character : crate.OwnerInformation->Defenders) {
    std::vector<TBlockedState>& states = blocked[character];
    std::erase_if(states, [](const auto& state) { return state.BlockedReason == TEBlockedReason::BRAWL; });
    if (isBlocked) states.emplace_back().BlockedReason = TEBlockedReason::BRAWL;
    if (states.empty()) blocked.erase(character);
  }
}

void FreeDefenders(ServerCall& call) {
  for (const TSharedCrate& crate : CratesOf(call)) {
    if (crate.ReadyAtMillis > 0 && crate.ReadyAtMillis <= call.Time) SetBlocked(call, crate, false);
  }
}

// Returns the given characters as guards. Refuses those who already guard another crate, and a crate without guards.
static std::vector<std::string> GuardsAmong(ServerCall& call, const std::vector<std::string>& characterIds) {
  const auto isGuard = [&](const std::string& character) {
    return std::ranges::any_of(CratesOf(call), [&](const TSharedCrate& crate) {
      return crate.OwnerId == call.Player().Id && std::ranges::count(crate.OwnerInformation->Defenders, character) > 0;
    });
  };
  std::vector<std::string> guards;
  for (const auto& character : call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
    if (std::ranges::count(characterIds, character.Id) == 0) continue;
    if (isGuard(character.ItemId))
      ServerCall::Refuse(ERROR_ASSIGN_CRATE_FAIL_ASSIGN_DEFENDERS_TO_BANK, character.ItemId);
    guards.push_back(character.ItemId);
  }
  if (guards.empty()) ServerCall::Refuse(ERROR_ASSIGN_CRATE_BANK_WITH_NO_DEFENDERS);
  return guards;
}

static void Assign(const TAssignSharedCrateToPlayerBankRequest& request, ServerCall& call) {
  const auto& items = call.Player().Of<Inventory>().Items;
  TSharedCrate& crate = Crate(call, request.SharedCrateId);
  const bool isBankTaken = std::ranges::any_of(CratesOf(call), [&](const TSharedCrate& other) {
    return other.OwnerInformation->PlayerBankId == request.PlayerBankId;
  });
  const bool hasBank = std::ranges::any_of(items.PlayerBankListResponse->PlayerBankList,
                                           [&](const TPlayerBank& bank) { return bank.Id == request.PlayerBankId; });
  if (crate.CrateState != TECrateState::UNASSIGNED || isBankTaken || !hasBank) {
    ServerCall::Refuse(ERROR_ASSIGN_CRATE_NOT_FOUND, request.SharedCrateId);
  }
  crate.OwnerInformation->Defenders = GuardsAmong(call, request.PlayerCharacterIdSet);
  if (const TCrate* kind = KindOf(call, crate.ItemId)) crate.ReadyAtMillis = call.Time + kind->TimeToOpenMillis;
  crate.CrateState = TECrateState::ASSIGNED;
  crate.CrateContestState = TECrateContestState::NOT_CONTESTED;
  crate.OwnerInformation->PlayerBankId = request.PlayerBankId;
  SetBlocked(call, crate, true);
  ReportChange(call, crate);
  EmptySlotOf(call, crate.Id);
}
static const Endpoint _assign("/crate/v1/assignSharedCrate", &Assign);

static void Remove(ServerCall& call, const std::string& crateId) {
  SetBlocked(call, Crate(call, crateId), false);
  std::erase_if(CratesOf(call), [&](const TSharedCrate& crate) { return crate.Id == crateId; });
  call.Changes.RemovedModelIds = {crateId};
  EmptySlotOf(call, crateId);
}

static void Discard(const TDiscardSharedCrateRequest& request, TDiscardSharedCrateResponse& response,
                    ServerCall& call) {
  Remove(call, request.SharedCrateId);
  response.CrateResultCode = TECrateResultCode::SUCCESS;
}
static const Endpoint _discard("/crate/v1/discardSharedCrate", &Discard);

// ---- Opening

std::optional<std::vector<TItemDrop>> GiveContents(ServerCall& call, const std::string& itemId) {
  const TCrate* kind = KindOf(call, itemId);
  if (!kind) return {};
  return GiveReward(call, kind->HashReference);
}

static void Open(ServerCall& call, const std::string& crateId, TProcessRecipeResponse& response) {
  const std::string itemId = Crate(call, crateId).ItemId;
  Remove(call, crateId);
  if (const auto drops = GiveContents(call, itemId)) response.ItemDrops = *drops;
}

static void OpenInTime(const TOpenCrateRecipeRequest& request, TProcessRecipeResponse& response, ServerCall& call) {
  const TSharedCrate& crate = Crate(call, request.SharedCrateId);
  if (crate.ReadyAtMillis < 1 || crate.ReadyAtMillis > call.Time) ServerCall::Refuse(ERROR_RECIPE_CRATE_NOT_READY);
  const auto& recipes = Models(call).OpenCrateRecipeListResponse->OpenCrateRecipeList;
  Pay(call, RecipeFor(recipes, request.RecipeId, crate.ItemId).Ingredients);
  Open(call, request.SharedCrateId, response);
}
static const Endpoint _open("/recipe/processOpenCrateRecipe", &OpenInTime);

// Returns the price for opening the crate at once. It falls with the time that the crate has been opening.
static std::vector<TRecipeIngredient> PriceNow(ServerCall& call, const TSharedCrate& crate,
                                               std::vector<TRecipeIngredient> price) {
  const TCrate* kind = KindOf(call, crate.ItemId);
  if (!kind || crate.ReadyAtMillis < 1) return price;
  const int64_t all = kind->TimeToOpenMillis;
  const int64_t left = std::clamp<int64_t>(crate.ReadyAtMillis - call.Time, 0, all);
  for (TRecipeIngredient& part : price) { part.Amount = std::max(1, int32_t((part.Amount * left + all - 1) / all)); }
  return price;
}

static void OpenAtOnce(const TInstantOpenCrateRecipeRequest& request, TProcessRecipeResponse& response,
                       ServerCall& call) {
  const TSharedCrate& crate = Crate(call, request.SharedCrateId);
  const auto& recipes = Models(call).InstantOpenCrateRecipeListResponse->InstantOpenCrateRecipeList;
  Pay(call, PriceNow(call, crate, RecipeFor(recipes, request.RecipeId, crate.ItemId).Ingredients));
  Open(call, request.SharedCrateId, response);
}
static const Endpoint _openAtOnce("/recipe/processInstantOpenCrateRecipe", &OpenAtOnce);

// ---- Crates for stars

// Returns the player's star crates, which start again each day.
static TGetSoloCrateStatusResponse& StarsOf(ServerCall& call) {
  struct Track {
    TGetSoloCrateStatusResponse Status = Authored<TGetSoloCrateStatusResponse>("star_crates");
  };
  TGetSoloCrateStatusResponse& track = call.Player().Of<Track>().Status;
  TPlayerSoloCrateStatus& status = *track.PlayerSoloCrateStatus;
  if (status.NextReset > 0 && status.NextReset <= call.Time) {
    status.CurrentStars = 0;
    status.ClaimedTiers = {};
  }
  status.NextReset = call.NextMidnight();
  return track;
}

void AddStars(ServerCall& call, int32_t stars) {
  TPlayerSoloCrateStatus& status = *StarsOf(call).PlayerSoloCrateStatus;
  status.CurrentStars = status.CurrentStars + stars;
}

static void GetStars(TGetSoloCrateStatusResponse& response, ServerCall& call) { response = StarsOf(call); }
static const Endpoint _stars("/solocrate/getInfo", &GetStars);

static void ClaimStars(const TClaimSoloCrateTierRequest& request, TClaimSoloCrateTierResponse& response,
                       ServerCall& call) {
  TGetSoloCrateStatusResponse& track = StarsOf(call);
  TPlayerSoloCrateStatus& status = *track.PlayerSoloCrateStatus;
  const auto tier =
      std::ranges::find_if(track.AvailableTiers, [&](const auto& one) { return one.Identifier == request.TierId; });
  if (tier == track.AvailableTiers.end() || std::ranges::count(status.ClaimedTiers, request.TierId) > 0) {
    ServerCall::Refuse(ERROR_SOLO_CRATE_NOT_CURRENT_TIER);
  }
  if (status.CurrentStars < tier->RequiredStars) ServerCall::Refuse(ERROR_SOLO_CRATE_NOT_ENOUGH_STARS);
  status.ClaimedTiers.push_back(request.TierId);
  response.DroppedItems = GiveReward(call, tier->HashReference);
}
static const Endpoint _claimStars("/solocrate/claim", &ClaimStars);

}  // namespace Quib::Samples
