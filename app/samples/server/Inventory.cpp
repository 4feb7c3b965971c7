// The players' items, and the recipes of the catalogue that change them.

#include "app/samples/server/Inventory.h"

#include <algorithm>
#include <cmath>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/LiveOps.h"
#include "app/samples/server/Quests.h"
#include "app/samples/server/Wheels.h"
#include "engine/files/Crypto.h"
#include "protocol/deliveries.h"
#include "protocol/energies.h"
#include "protocol/envelope.h"
#include "protocol/player_characters.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"

namespace Quib::Samples {

using namespace Client;

// Keeps what each player owns in the same structure that the list endpoints send, and changes it
// when the game asks for a recipe. The catalogue decides which list an item id belongs to; amounts
// in these lists then change through `Give`, which `Take` calls with a negative amount. A change
// is made in the player's own record first, and the record is then copied to the call's changes,
// so that the response carries the new totals. The recipe handlers check the recipe, the level and
// the price before they touch a character or the progress. Energies are stored apart and are
// brought up to date when they are read.
Inventory::Inventory() : Items(Authored<TListPlayerModelsResponse>("inventory")) {}

// ---- Changes

template <class Records>
static auto* Find(Records& records, const std::string& itemId) {
  // The pointer leads into the list itself, so callers change the player's record in place. It is
  // valid only until the list grows.
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.ItemId == itemId; });
  return found == records.end() ? nullptr : &*found;
}
// Compares `Id`, because catalogue entries are identified by it. In `Find` the player's records
// name the catalogue entry in `ItemId`, while their own `Id` is that of the single record.
template <class Records>
static bool Has(const Records& records, const std::string& id) {
  return std::ranges::any_of(records, [&](const auto& record) { return record.Id == id; });
}

// A new record gets an id of its own, and its other fields keep the defaults of their type. The
// reference becomes invalid when another record is added to the list.
template <class Records>
static auto& FindOrAdd(Records& records, const std::string& itemId) {
  if (auto* held = Find(records, itemId)) return *held;
  auto& added = records.emplace_back();
  added.Id = Engine::Uuid();
  added.ItemId = itemId;
  return added;
}

// Adds the record to the changes in the response, or updates it there.
template <class Records, class Record>
static void ReportChange(Records& changed, const Record& record) {
  // Records hold totals, not differences, so one entry per item is enough: if a call gives gold
  // twice, the second report overwrites the first and the game receives the final quantity.
  if (auto* entry = Find(changed, record.ItemId)) {
    *entry = record;
  } else {
    changed.push_back(record);
  }
}

// Calls `use` with a function that returns the list for items of this kind in a TListPlayerModelsResponse. Returns
// false if there is none.
template <class F>
static bool ForListOf(const std::string& itemId, const TListModelsResponse& models, F use) {
  using Owned = TListPlayerModelsResponse;
  // The lists have different record types, so `use` must be a generic function. It is called at
  // most once, for the first kind whose catalogue list contains the id.
  if (Has(models.CurrencyListResponse->CurrencyList, itemId)) {
    // The function takes the response as its parameter, so `Give` can apply the same one to the
    // player's items and to the changes of the call.
    use([](Owned& owned) -> auto& { return owned.PlayerCurrencyListResponse->PlayerCurrencyList; });
  } else if (Has(models.MaterialListResponse->MaterialList, itemId)) {
    use([](Owned& owned) -> auto& { return owned.PlayerMaterialListResponse->PlayerMaterialList; });
  } else if (Has(models.PotionListResponse->PotionList, itemId)) {
    use([](Owned& owned) -> auto& { return owned.PlayerPotionListResponse->PlayerPotionList; });
  } else if (Has(models.TokenListResponse->TokenList, itemId)) {
    use([](Owned& owned) -> auto& { return owned.PlayerTokenListResponse->PlayerTokenList; });
  } else if (Has(models.CharacterPieceListResponse->CharacterPieceList, itemId)) {
    use([](Owned& owned) -> auto& { return owned.PlayerCharacterPieceListResponse->PlayerCharacterPieceList; });
  } else if (Has(models.BankListResponse->BankList, itemId)) {
    use([](Owned& owned) -> auto& { return owned.PlayerBankListResponse->PlayerBankList; });
  } else {
    // `use` hasn't been called here. `AmountOf` therefore returns 0 for an unknown item, and
    // `Give` refuses the call.
    return false;
  }
  return true;
}

// The level in the player object is the one that counts, and it overwrites the level in the
// progression at each access. Whoever raises the level in the record must also store it in the
// player, or the next call of this function undoes it.
static TListPlayerModelsResponse& ItemsOf(ServerCall& call) {
  TListPlayerModelsResponse& items = call.Player().Of<Inventory>().Items;
  for (auto& progress : items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList) {
    progress.Level = int16_t(call.Player().Level);
  }
  return items;
}
static const TListModelsResponse& Models(ServerCall& call) { return call.World.Of<Catalogue>().Models; }

int32_t AmountOf(World& world, ServerPlayer& player, const std::string& itemId) {
  int32_t amount = 0;
  ForListOf(itemId, world.Of<Catalogue>().Models, [&](auto list) {
    if (auto* held = Find(list(player.Of<Inventory>().Items), itemId)) amount = held->Quantity;
  });
  return amount;
}
int32_t AmountOf(ServerCall& call, const std::string& itemId) { return AmountOf(call.World, call.Player(), itemId); }
// `MaxBefore` only knows amounts from before a change, so the current one has to be compared too.
// If a player goes from 0 to 100 and then down to 30, it holds 100 and the result is 100; right
// after the first step it still holds 0, and the current 100 wins.
int32_t HighestAmountOf(World& world, ServerPlayer& player, const std::string& itemId) {
  return std::max(player.Of<Inventory>().MaxBefore[itemId], AmountOf(world, player, itemId));
}

// The player must have a progression record, since `at(0)` throws on an empty list.
static TPlayerAccountProgression& Progress(ServerCall& call) {
  return ItemsOf(call).PlayerAccountProgressionListResponse->PlayerAccountProgressionList.at(0);
}
static void ReportProgress(ServerCall& call) {
  call.Changes.ModifiedPlayerModels->PlayerAccountProgressionListResponse->PlayerAccountProgressionList = {
      Progress(call)};
}

void Give(ServerCall& call, const std::string& itemId, int32_t amount) {
  // Experience isn't in the item lists and has its own two counters. It only accumulates here: the
  // level rises when the game requests it, in `RaisePlayer`.
  if (itemId == "account_xp") {
    TPlayerAccountProgression& progress = Progress(call);
    progress.CurrentLevelExperience = progress.CurrentLevelExperience + amount;
    progress.TotalExperience = progress.TotalExperience + amount;
    return ReportProgress(call);
  }
  const bool isKnown = ForListOf(itemId, Models(call), [&](auto list) {
    auto& held = FindOrAdd(list(ItemsOf(call)), itemId);
    int32_t& maximum = call.Player().Of<Inventory>().MaxBefore[itemId];
    // This must come before the quantity changes, or a peak that is being spent would be lost to
    // `HighestAmountOf`.
    maximum = std::max<int32_t>(maximum, held.Quantity);
    // The sum is made in 64 bits and capped: 2147483600 plus 100 becomes 2147483647 instead of
    // overflowing. There is no lower limit, so callers that subtract must check the amount first,
    // as `Take` does.
    held.Quantity = int32_t(std::min<int64_t>(int64_t(held.Quantity) + amount, INT32_MAX));
    ReportChange(list(*call.Changes.ModifiedPlayerModels), held);
  });
  if (!isKnown) ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, itemId);
  // Only gains count towards goals. Payments arrive here with a negative amount and are left out.
  if (amount > 0) Count(call, GoalAction::Get, amount, itemId);
}

void Take(ServerCall& call, const std::string& itemId, int32_t amount) {
  // A negative amount must be refused, because negating it below would turn the payment into a
  // gift.
  if (amount < 0 || AmountOf(call, itemId) < amount)
    ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, itemId);
  LimitRewardTime(call, itemId);
  Give(call, itemId, -amount);
}

// Refills an energy up to its cap. While it is full no time counts; the next period begins when some is spent.
static void Refill(TPlayerEnergyEntry& energy, int64_t time) {
  // Loaded once and shared by all players, so it has to stay unchanged.
  static const auto all = Authored<TListGameEnergyResponse>("energies");
  const std::vector<TGameEnergy>& energies = all.GameEnergyReponse;
  const auto model = std::ranges::find_if(energies, [&](const auto& one) { return one.Id == energy.ItemId; });
  if (model == energies.end()) return;
  energy.LastUpdate = std::min<int64_t>(energy.LastUpdate, time);  // the clock may have been set back
  // Only whole periods count. The lower limit of 1 prevents a division by zero if the period is 0.
  const int64_t periods = (time - energy.LastUpdate) / std::max<int64_t>(1, model->RechargePeriod);
  const int64_t amount = energy.CurrentAmount + periods * model->RechargeAmount;
  const bool isFull = amount >= model->DefaultCap;
  // An amount that is already above the cap is kept, but recharging never lifts one beyond it:
  // with a cap of 10, an amount of 12 stays 12, and 9 plus 3 becomes 10.
  energy.CurrentAmount = isFull ? std::max<int32_t>(energy.CurrentAmount, model->DefaultCap) : int32_t(amount);
  // Moves on by the periods used, not to the current time, so that a started period isn't lost.
  // With a period of 10, 25 units of time give two recharges, and the remaining 5 count towards
  // the third.
  energy.LastUpdate = isFull ? time : energy.LastUpdate + periods * model->RechargePeriod;
}

// Returns the energies after refilling them.
static std::vector<TPlayerEnergy>& EnergiesOf(ServerCall& call) {
  std::vector<TPlayerEnergy>& all = ItemsOf(call).PlayerEnergyListResponse->PlayerEnergyList;
  // No timer recharges the energies; this happens on reading. Code that reads or spends them must
  // get them here, or it sees an old amount.
  for (TPlayerEnergy& energies : all) {
    for (TPlayerEnergyEntry& energy : energies.PlayerEnergies) Refill(energy, call.Time);
  }
  return all;
}

// Refills first, so energy gained since the last call can be spent at once, and a full energy
// starts its next period at this moment.
void TakeEnergy(ServerCall& call, const std::string& energyId, int32_t amount) {
  std::vector<TPlayerEnergy>& all = EnergiesOf(call);
  for (TPlayerEnergy& energies : all) {
    TPlayerEnergyEntry* energy = Find(energies.PlayerEnergies, energyId);
    if (!energy) continue;
    if (energy->CurrentAmount < amount)
      ServerCall::Refuse(TECustomErrorType::ERROR_NOT_ENOUGHT_ITEM_EXCEPTION, energyId);
    energy->CurrentAmount = energy->CurrentAmount - amount;
    // The changed entry is nested in its record, so the whole list is sent. It also contains what
    // the refill has just changed in the other energies.
    call.Changes.ModifiedPlayerModels->PlayerEnergyListResponse->PlayerEnergyList = all;
    return;
  }
  Take(call, energyId, amount);  // some energies are tokens
}

// ---- Responses

static void GetItems(TListPlayerModelsResponse& response, ServerCall& call) {
  // The events and energies are updated in the player's own items, so both steps must come before
  // the copy. The alliance and the wheels are filled into the copy, and what is written there
  // isn't kept in the items.
  UpdateLiveOps(call, ItemsOf(call));
  EnergiesOf(call);
  response = ItemsOf(call);
  FillAlliance(call, response);
  FillWheels(call, response);
}
static const Endpoint _items("/playermodel/listPlayerModels", &GetItems);

template <class Record>
static bool IsAmong(const Record& record, const std::vector<std::string>& ids) {
  auto isIn = [&](const std::string& id) { return std::ranges::find(ids, id) != ids.end(); };
  // The type of the record decides at compile time which ids are compared. Records with an
  // `ItemId` or a `LiveopsEventId` also match by that one, others only by their own `Id`.
  if constexpr (requires { record.ItemId; }) {
    return isIn(record.Id) || isIn(record.ItemId);
  } else if constexpr (requires { record.LiveopsEventId; }) {
    return isIn(record.Id) || isIn(record.LiveopsEventId);
  } else {
    return isIn(record.Id);
  }
}
template <class... Records>
static void Keep(const std::vector<std::string>& ids, Records&... records) {
  (std::erase_if(records, [&](const auto& record) { return !IsAmong(record, ids); }), ...);
}

// Responds with the requested items. The ids may be those of the server or of the catalogue.
static void GetSomeItems(const TListPlayerModelsByIdsRequest& request, TListPlayerModelsResponse& response,
                         ServerCall& call) {
  GetItems(response, call);
  // Only the lists named here are filtered. Others, such as the energies, stay complete in the
  // response, so a new kind of list has to be added here if it should be filtered.
  Keep(request.PlayerModelIds, response.PlayerCurrencyListResponse->PlayerCurrencyList,
       response.PlayerMaterialListResponse->PlayerMaterialList, response.PlayerPotionListResponse->PlayerPotionList,
       response.PlayerTokenListResponse->PlayerTokenList,
       response.PlayerCharacterPieceListResponse->PlayerCharacterPieceList,
       response.PlayerCharacterListResponse->PlayerCharacterList, response.PlayerBankListResponse->PlayerBankList,
       response.PlayerAccountProgressionListResponse->PlayerAccountProgressionList,
       response.PlayerAllianceListResponse->PlayerAllianceList,
       response.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList,
       response.PlayerLiveOpsEventListResponse->PlayerLiveOpsEventList,
       response.PlayerStoreListResponse->PlayerStoreList,
       response.PlayerDeliverySlotListResponse->PlayerDeliverySlotList,
       response.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList,
       response.ScheduledPeriodicRewardListResponse->ScheduledPeriodicRewardList);
}
static const Endpoint _someItems("/playermodel/listPlayerModelsByIds", &GetSomeItems);

static void GetEnergies(TPlayerEnergy& response, ServerCall& call) {
  const std::vector<TPlayerEnergy>& energies = EnergiesOf(call);
  // The response has room for a single record, so the first one is sent. Without any, the response
  // keeps its defaults.
  if (!energies.empty()) response = energies[0];
}
static const Endpoint _energies("/energy/listPlayer", &GetEnergies);

static void GetCounters(TPlayerEnergyPaymentCounters& response, ServerCall& call) {
  response.PlayerCounterPlayerPayment =
      ItemsOf(call).PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList;
}
static const Endpoint _counters("/energy/listCounterPlayerPayment", &GetCounters);

static void SendNothing() {}
static const Endpoint _cleanup("/cleanup/v1/cleanup", &SendNothing);

// ---- Recipes

void Pay(ServerCall& call, const std::vector<TRecipeIngredient>& price, const std::string& defaultItem) {
  auto itemOf = [&](const TRecipeIngredient& part) {
    return part.ItemId.empty() ? defaultItem : std::string(part.ItemId);
  };
  // Checks each part before the loop below takes the first one. For a price of 100 gold and 5
  // wood, a player with only 3 wood is refused and keeps the gold.
  for (const TRecipeIngredient& part : price) {
    if (AmountOf(call, itemOf(part)) >= part.Amount) continue;
    ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, itemOf(part));
  }
  for (const TRecipeIngredient& part : price) Take(call, itemOf(part), part.Amount);
}

// Looks up the recipe first, so an unknown or unsuitable one is refused before anything is paid.
// The result refers to an element of `recipes`, which must therefore outlive it.
template <class Recipes>
static const auto& Use(ServerCall& call, const Recipes& recipes, const std::string& id, const std::string& forItem,
                       const std::string& defaultItem = "") {
  const auto& recipe = RecipeFor(recipes, id, forItem);
  Pay(call, recipe.Ingredients, defaultItem);
  return recipe;
}

// Returns the experience that this level needs according to the curve; 0: it is the last level.
static int32_t ExperienceAt(ServerCall& call, const std::string& curve, int32_t level) {
  for (const TRewardedLevelCurve& one : Models(call).RewardedLevelCurveListResponse->RewardedLevelCurveList) {
    if (one.Id != curve) continue;
    // A level that isn't in the curve gives 0, as does an unknown curve. Callers take this to mean
    // that the level can't rise.
    auto entry = one.RewardedLevelCurveEntries.find(int16_t(level));
    return entry == one.RewardedLevelCurveEntries.end() ? 0 : int32_t(entry->second.Value);
  }
  return 0;
}

// Rises by one level at most and keeps the surplus: 250 points at a level that needs 100 leave 150
// for the next one. If it returns false, nothing has changed.
template <class Grown>
static bool Rise(ServerCall& call, Grown& grown, const std::string& curve) {
  const int32_t needed = ExperienceAt(call, curve, grown.Level);
  if (needed < 1 || grown.CurrentLevelExperience < needed) return false;
  grown.CurrentLevelExperience = grown.CurrentLevelExperience - needed;
  grown.Level = int16_t(grown.Level + 1);
  return true;
}

void ShowDrops(ServerCall& call, const std::vector<TItemDrop>& given) {
  // Starts from the drops already in the response, so several rewards in one call add up, such as
  // the gems and banks of a new player level.
  std::vector<TRequestItemDrop> drops = call.Changes.RequestItemDrops;
  for (const TItemDrop& one : given) {
    if (!IsGadget(one.ItemId)) drops.emplace_back().ItemDrop = one;  // gadgets were reported when they were given
  }
  call.Changes.RequestItemDrops = std::move(drops);
}
// Gives the item before showing it, because `ShowDrops` expects the player to have it.
void Drop(ServerCall& call, const std::string& itemId, int32_t amount) {
  Give(call, itemId, amount);
  TItemDrop drop;
  drop.ItemId = itemId;
  drop.Amount = amount;
  ShowDrops(call, {drop});
}

static void RaisePlayer(const TUpgradePlayerLevelRecipeRequest& request, ServerCall& call) {
  const std::string progression = Models(call).AccountProgressionListResponse->AccountProgressionList.at(0).Id;
  // Checked before the recipe is used, so the player doesn't pay for a level that can't be
  // reached.
  const int32_t needed = ExperienceAt(call, "level_curve_player", Progress(call).Level);
  if (needed < 1 || Progress(call).CurrentLevelExperience < needed) {
    ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  }
  Use(call, Models(call).UpgradePlayerLevelRecipeListResponse->UpgradePlayerLevelRecipeList, request.RecipeId,
      progression);
  TPlayerAccountProgression& progress = Progress(call);
  Rise(call, progress, "level_curve_player");
  // Must directly follow the rise. `ReportProgress` gets the record through `ItemsOf`, which
  // copies the player's level into it: after a rise from 4 to 5, it would otherwise set the record
  // back to 4 and report that.
  call.Player().Level = progress.Level;
  ReportProgress(call);
  Drop(call, "gems", 5);
  for (const TBank& bank : Models(call).BankListResponse->BankList) {
    // Looks at all banks up to the new level, not just those of this level, so one that is missing
    // from an earlier level is added too. The check of the amount prevents a second copy.
    if (bank.RequiredPlayerLevel <= progress.Level && AmountOf(call, bank.Id) < 1) Drop(call, bank.Id, 1);
  }
}
static const Endpoint _raisePlayer("/recipe/processUpgradePlayerLevelRecipe", &RaisePlayer);

static TPlayerCharacter& Character(ServerCall& call, const std::string& id) {
  auto* character = Find(ItemsOf(call).PlayerCharacterListResponse->PlayerCharacterList, id);
  // The code relies on `Refuse` not returning, as the pointer is used right after it.
  if (!character) ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_PLAYER_ITEM_NOT_FOUND, id);
  return *character;
}
static void ReportCharacter(ServerCall& call, const TPlayerCharacter& character) {
  ReportChange(call.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList, character);
}

static void RaiseCharacter(const TUpgradeCharacterLevelRecipeRequest& request, ServerCall& call) {
  TPlayerCharacter& character = Character(call, request.CharacterId);
  const auto& recipes = Models(call).UpgradeCharacterLevelRecipeListResponse->UpgradeCharacterLevelRecipeList;
  // Called only for its refusals; the recipe itself isn't used, and no ingredients are taken.
  RecipeFor(recipes, request.RecipeId, request.CharacterId);
  if (!Rise(call, character, "level_curve_character"))
    ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  // One request raises as many levels as the experience allows. With 350 points and levels that
  // need 100, 200 and 300, the first rise leaves 250 and the second 50; the third fails, so 2
  // levels are counted.
  int32_t levels = 1;
  while (Rise(call, character, "level_curve_character")) ++levels;
  Count(call, GoalAction::RaiseHero, levels);
  ReportCharacter(call, character);
}
static const Endpoint _raiseCharacter("/recipe/processUpgradeCharacterLevelRecipe", &RaiseCharacter);

// Returns the price of the experience in gold. Each level has its own price per point.
static int32_t GoldFor(ServerCall& call, const TPlayerCharacter& character, int32_t experience,
                       const TConsumePotionRecipe& recipe) {
  int32_t gold = 0, gained = character.CurrentLevelExperience;
  // What the character has already gained shortens only the first level, so `gained` is 0 from the
  // second on. If levels 3 and 4 need 100 each, and the character has 30 points at level 3, then
  // 150 more are split into 70 at the price of level 3 and 80 at that of level 4.
  for (int32_t level = character.Level; experience > 0; ++level, gained = 0) {
    const int32_t needed = ExperienceAt(call, "level_curve_character", level);
    // Experience beyond the last level costs nothing, though `FeedPotions` still adds it to the
    // character.
    if (needed < 1) break;
    // Feeding doesn't raise the level, so the character may hold more points than its level needs.
    // The part is then 0, and the loop goes on to the next level.
    const int32_t part = std::min(experience, std::max(0, needed - gained));
    for (const TIngredientMultiplier& price : recipe.FloatIngredientMultiplier) {
      // Both ends of the range belong to it. If several ranges include the level, their prices add
      // up.
      if (level < price.LevelRange->MinLevel || level > price.LevelRange->MaxLevel) continue;
      // The fraction is dropped for each part, not for the sum: 75 points at 0.5 cost 37.
      gold += int32_t(float(price.MultiplierWithDecimalPrecision) * float(part));
    }
    experience -= part;
  }
  return gold;
}

static void FeedPotions(const TConsumePotionRecipeRequest& request, ServerCall& call) {
  const auto& recipes = Models(call).ConsumePotionRecipeListResponse->ConsumePotionRecipeList;
  TPlayerCharacter& character = Character(call, request.CharacterId);
  if (ExperienceAt(call, "level_curve_character", character.Level) < 1) {
    ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  }
  int32_t experience = 0;
  for (const auto& [id, count] : request.PotionIdsAndCycles) {
    // Checks the potions in a loop of their own, before any gold or potion is taken. A count below
    // 1 is refused, so it can't reduce the experience.
    if (count < 1 || AmountOf(call, id) < count)
      ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, id);
    for (const TPotion& potion : Models(call).PotionListResponse->PotionList) {
      if (potion.Id == id) experience += potion.ExperiencePoints * count;
    }
  }
  // `Use` pays the recipe's own ingredients and returns the recipe whose multipliers give the
  // price in gold. The gold is taken before the potions, so if it falls short the call is refused
  // with the potions untouched.
  Take(call, "gold", GoldFor(call, character, experience, Use(call, recipes, request.RecipeId, request.CharacterId)));
  for (const auto& [id, count] : request.PotionIdsAndCycles) {
    Take(call, id, count);
    Count(call, GoalAction::UsePotion, count);
  }
  // Only adds the points. The level follows when the game calls `RaiseCharacter`, which also uses
  // up points saved for several levels.
  character.CurrentLevelExperience = character.CurrentLevelExperience + experience;
  character.TotalExperience = character.TotalExperience + experience;
  ReportCharacter(call, character);
}
static const Endpoint _potions("/recipe/processConsumePotionRecipeWithMultiplier", &FeedPotions);

static void Unlock(const TUnlockCharacterRecipeRequest& request, ServerCall& call) {
  auto& characters = ItemsOf(call).PlayerCharacterListResponse->PlayerCharacterList;
  if (Find(characters, request.CharacterId)) ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  // Ingredients that name no item are paid with the pieces of this character: for an id `abc`, the
  // item is `piece_abc`.
  const TUnlockCharacterRecipe& recipe =
      Use(call, Models(call).UnlockCharacterRecipeListResponse->UnlockCharacterRecipeList, request.RecipeId,
          request.CharacterId, "piece_" + request.CharacterId);
  // The record is added only after the payment, so a refused call leaves no character behind. That
  // matters because its mere presence makes the check above refuse the next attempt.
  TPlayerCharacter& character = FindOrAdd(characters, request.CharacterId);
  character.Quantity = 1;
  character.Level = int16_t(1);
  character.Quality = recipe.TargetQuality;
  character.Evolution = 1;
  ReportCharacter(call, character);
}
static const Endpoint _unlock("/recipe/processUnlockCharacterRecipe", &Unlock);

}  // namespace Quib::Samples
