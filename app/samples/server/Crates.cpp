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

std::vector<TSharedCrate>& CratesOf(Visit& visit) {
  auto& crates = visit.Player().Of<PlayerCrates>().All;
  std::erase_if(crates, [&](const TSharedCrate& crate) {  // the thief has opened it
    return crate.CrateContestState == TECrateContestState::REVENGE_AVAILABLE && crate.ReadyAtMillis <= visit.Time;
  });
  for (TSharedCrate& crate : crates) {
    if (crate.OwnerId.empty()) crate.OwnerId = visit.Player().Id;
  }
  return crates;
}
static TSharedCrate& Crate(Visit& visit, const std::string& id) {
  auto& crates = CratesOf(visit);
  const auto crate = std::ranges::find_if(crates, [&](const TSharedCrate& one) { return one.Id == id; });
  const bool isHis = crate != crates.end() && crate->OwnerId == visit.Player().Id;  // else another player stole it
  if (!isHis) Visit::Refuse(ERROR_RECIPE_CRATE_NOT_FOUND, id);
  return *crate;
}
static const TListModelsResponse& Models(Visit& visit) { return visit.World.Of<Catalogue>().Models; }

static const TCrate* KindOf(Visit& visit, const std::string& itemId) {
  const auto& kinds = Models(visit).CrateListResponse->CrateList;
  const auto kind = std::ranges::find_if(kinds, [&](const TCrate& one) { return one.Id == itemId; });
  return kind == kinds.end() ? nullptr : &*kind;
}

static void Tell(Visit& visit, const TSharedCrate& crate) {
  visit.Changes.ModifiedSharedModels->SharedCrateListResponse->SharedCrateList.push_back(crate);
}
std::string GiveCrate(Visit& visit, const std::string& itemId) {
  TSharedCrate crate;
  crate.Id = Engine::Uuid();
  crate.ItemId = itemId;
  crate.OwnerId = visit.Player().Id;
  crate.CrateState = TECrateState::UNASSIGNED;
  visit.Player().Of<PlayerCrates>().All.push_back(crate);
  Tell(visit, crate);
  return crate.Id;
}

static void TellShared(TListSharedModelsResponse& told, Visit& visit) {
  told.SharedCrateListResponse->SharedCrateList = CratesOf(visit);
}
static const Answer _shared("/sharedmodel/listSharedModels", &TellShared);

static void TellCrates(TListSharedCrateResponse& told, Visit& visit) { told.SharedCrateList = CratesOf(visit); }
static const Answer _crates("/crate/listSharedCrates", &TellCrates);

// ---- Events with more crates: one each day. Its crates are delivered during two periods, the waves

static int64_t MidnightBefore(int64_t time) { return time - time % (24 * _hour); }
static constexpr const char* _festivalCrates[] = {"festival_crate_1", "festival_crate_2", "crate_gold"};
static constexpr int64_t _waves[] = {1 * _hour, 11 * _hour};  // since midnight; each lasts an hour

static void TellInjections(TListCrateInjectionEventConfigsResponse& told, Visit& visit) {
  TCrateInjectionEventConfig& event = told.Events.emplace_back();
  event.Identifier = "golden_day";
  event.Priority = 1;
  event.StartTimestamp = MidnightBefore(visit.Time);
  event.EndTimestamp = visit.NextMidnight();
  event.CrateIds.assign(std::begin(_festivalCrates), std::end(_festivalCrates));
  event.AssetMap[TEAssetType::ICON] = "golden_day_picture";
  event.AssetMap[TEAssetType::BACKGROUND] = "golden_day_ground";
  event.LocalizationKeysMap["TITLE"] = "golden_day";
  event.LocalizationKeysMap["SHORT_DESCRIPTION"] = "golden_day_promo";
  event.LocalizationKeysMap["DESCRIPTION"] = "golden_day_description";
}
static const Answer _injections("/crateinjection/getEvents", &TellInjections);

static void TellWaves(TListCrateInjectionWavesResponse& told, Visit& visit) {
  for (const int64_t start : _waves) {
    TCrateInjectionWave& wave = told.Waves.emplace_back();
    wave.EventIdentifier = "golden_day";
    wave.StartTimestamp = MidnightBefore(visit.Time) + start;
    wave.EndTimestamp = wave.StartTimestamp + _hour;
  }
}
static const Answer _tellWaves("/crateinjection/getWaves", &TellWaves);

// Returns the kind of crate for a delivery slot. During a wave the slots get different kinds.
static const char* KindToDeliver(int64_t time, size_t place) {
  const bool isWave = std::ranges::any_of(_waves, [since = time - MidnightBefore(time)](int64_t start) {
    return start <= since && since <= start + _hour;
  });
  return isWave ? _festivalCrates[place % std::size(_festivalCrates)] : "crate_wood";
}

// ---- Deliveries: a slot gets a new crate one hour after the last one was taken

static std::vector<TPlayerDeliverySlot>& SlotsOf(Visit& visit) {
  return visit.Player().Of<Inventory>().Items.PlayerDeliverySlotListResponse->PlayerDeliverySlotList;
}
static void Tell(Visit& visit, const TPlayerDeliverySlot& slot) {
  visit.Changes.ModifiedPlayerModels->PlayerDeliverySlotListResponse->PlayerDeliverySlotList.push_back(slot);
}

static void Deliver(THandleDeliveriesResponse& told, Visit& visit) {
  for (TPlayerDeliverySlot& slot : SlotsOf(visit)) {
    if (!slot.StoredCrate.empty() || slot.NextDeliveryTime > visit.Time) continue;
    slot.StoredCrate = GiveCrate(visit, KindToDeliver(visit.Time, told.CratesDelivered.size()));
    Tell(visit, slot);
    told.SlotsChanged.push_back(slot);
    told.CratesDelivered.push_back(Crate(visit, slot.StoredCrate));
  }
}
static const Answer _deliver("/crate/v1/handleDeliveries", &Deliver);

static void EmptySlotOf(Visit& visit, const std::string& crateId) {
  for (TPlayerDeliverySlot& slot : SlotsOf(visit)) {
    if (slot.StoredCrate != crateId) continue;
    slot.StoredCrate = "";
    slot.NextDeliveryTime = visit.Time + _hour;
    Tell(visit, slot);
  }
}

// ---- Banks

static void SetBlocked(Visit& visit, const TSharedCrate& crate, bool isBlocked) {
  auto& blocked = visit.Player().Of<PlayerGadgets>().Blocked;
  for (const std::string& character : crate.OwnerInformation->Defenders) {
    std::vector<TBlockedState>& states = blocked[character];
    std::erase_if(states, [](const auto& state) { return state.BlockedReason == TEBlockedReason::BRAWL; });
    if (isBlocked) states.emplace_back().BlockedReason = TEBlockedReason::BRAWL;
    if (states.empty()) blocked.erase(character);
  }
}

void FreeDefenders(Visit& visit) {
  for (const TSharedCrate& crate : CratesOf(visit)) {
    if (crate.ReadyAtMillis > 0 && crate.ReadyAtMillis <= visit.Time) SetBlocked(visit, crate, false);
  }
}

// Returns the given characters as guards. Refuses those who already guard another crate, and a crate without guards.
static std::vector<std::string> GuardsAmong(Visit& visit, const std::vector<std::string>& characterIds) {
  const auto isGuard = [&](const std::string& character) {
    return std::ranges::any_of(CratesOf(visit), [&](const TSharedCrate& crate) {
      return crate.OwnerId == visit.Player().Id && std::ranges::count(crate.OwnerInformation->Defenders, character) > 0;
    });
  };
  std::vector<std::string> guards;
  for (const auto& character : visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
    if (std::ranges::count(characterIds, character.Id) == 0) continue;
    if (isGuard(character.ItemId)) Visit::Refuse(ERROR_ASSIGN_CRATE_FAIL_ASSIGN_DEFENDERS_TO_BANK, character.ItemId);
    guards.push_back(character.ItemId);
  }
  if (guards.empty()) Visit::Refuse(ERROR_ASSIGN_CRATE_BANK_WITH_NO_DEFENDERS);
  return guards;
}

static void Assign(const TAssignSharedCrateToPlayerBankRequest& asked, Visit& visit) {
  const auto& items = visit.Player().Of<Inventory>().Items;
  TSharedCrate& crate = Crate(visit, asked.SharedCrateId);
  const bool isBankTaken = std::ranges::any_of(CratesOf(visit), [&](const TSharedCrate& other) {
    return other.OwnerInformation->PlayerBankId == asked.PlayerBankId;
  });
  const bool hasBank = std::ranges::any_of(items.PlayerBankListResponse->PlayerBankList,
                                           [&](const TPlayerBank& bank) { return bank.Id == asked.PlayerBankId; });
  if (crate.CrateState != TECrateState::UNASSIGNED || isBankTaken || !hasBank) {
    Visit::Refuse(ERROR_ASSIGN_CRATE_NOT_FOUND, asked.SharedCrateId);
  }
  crate.OwnerInformation->Defenders = GuardsAmong(visit, asked.PlayerCharacterIdSet);
  if (const TCrate* kind = KindOf(visit, crate.ItemId)) crate.ReadyAtMillis = visit.Time + kind->TimeToOpenMillis;
  crate.CrateState = TECrateState::ASSIGNED;
  crate.CrateContestState = TECrateContestState::NOT_CONTESTED;
  crate.OwnerInformation->PlayerBankId = asked.PlayerBankId;
  SetBlocked(visit, crate, true);
  Tell(visit, crate);
  EmptySlotOf(visit, crate.Id);
}
static const Answer _assign("/crate/v1/assignSharedCrate", &Assign);

static void Remove(Visit& visit, const std::string& crateId) {
  SetBlocked(visit, Crate(visit, crateId), false);
  std::erase_if(CratesOf(visit), [&](const TSharedCrate& crate) { return crate.Id == crateId; });
  visit.Changes.RemovedModelIds = {crateId};
  EmptySlotOf(visit, crateId);
}

static void Discard(const TDiscardSharedCrateRequest& asked, TDiscardSharedCrateResponse& told, Visit& visit) {
  Remove(visit, asked.SharedCrateId);
  told.CrateResultCode = TECrateResultCode::SUCCESS;
}
static const Answer _discard("/crate/v1/discardSharedCrate", &Discard);

// ---- Opening

std::optional<std::vector<TItemDrop>> GiveContents(Visit& visit, const std::string& itemId) {
  const TCrate* kind = KindOf(visit, itemId);
  if (!kind) return {};
  return GiveReward(visit, kind->HashReference);
}

static void Open(Visit& visit, const std::string& crateId, TProcessRecipeResponse& told) {
  const std::string itemId = Crate(visit, crateId).ItemId;
  Remove(visit, crateId);
  if (const auto drops = GiveContents(visit, itemId)) told.ItemDrops = *drops;
}

static void OpenInTime(const TOpenCrateRecipeRequest& asked, TProcessRecipeResponse& told, Visit& visit) {
  const TSharedCrate& crate = Crate(visit, asked.SharedCrateId);
  if (crate.ReadyAtMillis < 1 || crate.ReadyAtMillis > visit.Time) Visit::Refuse(ERROR_RECIPE_CRATE_NOT_READY);
  const auto& recipes = Models(visit).OpenCrateRecipeListResponse->OpenCrateRecipeList;
  Pay(visit, RecipeFor(recipes, asked.RecipeId, crate.ItemId).Ingredients);
  Open(visit, asked.SharedCrateId, told);
}
static const Answer _open("/recipe/processOpenCrateRecipe", &OpenInTime);

// Returns the price for opening the crate at once. It falls with the time that the crate has been opening.
static std::vector<TRecipeIngredient> PriceNow(Visit& visit, const TSharedCrate& crate,
                                               std::vector<TRecipeIngredient> price) {
  const TCrate* kind = KindOf(visit, crate.ItemId);
  if (!kind || crate.ReadyAtMillis < 1) return price;
  const int64_t all = kind->TimeToOpenMillis;
  const int64_t left = std::clamp<int64_t>(crate.ReadyAtMillis - visit.Time, 0, all);
  for (TRecipeIngredient& part : price) { part.Amount = std::max(1, int32_t((part.Amount * left + all - 1) / all)); }
  return price;
}

static void OpenAtOnce(const TInstantOpenCrateRecipeRequest& asked, TProcessRecipeResponse& told, Visit& visit) {
  const TSharedCrate& crate = Crate(visit, asked.SharedCrateId);
  const auto& recipes = Models(visit).InstantOpenCrateRecipeListResponse->InstantOpenCrateRecipeList;
  Pay(visit, PriceNow(visit, crate, RecipeFor(recipes, asked.RecipeId, crate.ItemId).Ingredients));
  Open(visit, asked.SharedCrateId, told);
}
static const Answer _openAtOnce("/recipe/processInstantOpenCrateRecipe", &OpenAtOnce);

// ---- Crates for stars

// Returns the player's star crates, which start again each day.
static TGetSoloCrateStatusResponse& StarsOf(Visit& visit) {
  struct Track {
    TGetSoloCrateStatusResponse Status = Authored<TGetSoloCrateStatusResponse>("star_crates");
  };
  TGetSoloCrateStatusResponse& track = visit.Player().Of<Track>().Status;
  TPlayerSoloCrateStatus& status = *track.PlayerSoloCrateStatus;
  if (status.NextReset > 0 && status.NextReset <= visit.Time) {
    status.CurrentStars = 0;
    status.ClaimedTiers = {};
  }
  status.NextReset = visit.NextMidnight();
  return track;
}

void AddStars(Visit& visit, int32_t stars) {
  TPlayerSoloCrateStatus& status = *StarsOf(visit).PlayerSoloCrateStatus;
  status.CurrentStars = status.CurrentStars + stars;
}

static void TellStars(TGetSoloCrateStatusResponse& told, Visit& visit) { told = StarsOf(visit); }
static const Answer _stars("/solocrate/getInfo", &TellStars);

static void ClaimStars(const TClaimSoloCrateTierRequest& asked, TClaimSoloCrateTierResponse& told, Visit& visit) {
  TGetSoloCrateStatusResponse& track = StarsOf(visit);
  TPlayerSoloCrateStatus& status = *track.PlayerSoloCrateStatus;
  const auto tier =
      std::ranges::find_if(track.AvailableTiers, [&](const auto& one) { return one.Identifier == asked.TierId; });
  if (tier == track.AvailableTiers.end() || std::ranges::count(status.ClaimedTiers, asked.TierId) > 0) {
    Visit::Refuse(ERROR_SOLO_CRATE_NOT_CURRENT_TIER);
  }
  if (status.CurrentStars < tier->RequiredStars) Visit::Refuse(ERROR_SOLO_CRATE_NOT_ENOUGH_STARS);
  status.ClaimedTiers.push_back(asked.TierId);
  told.DroppedItems = GiveReward(visit, tier->HashReference);
}
static const Answer _claimStars("/solocrate/claim", &ClaimStars);

}  // namespace Quib::Samples
