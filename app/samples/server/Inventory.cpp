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

Inventory::Inventory() : Items(Authored<TListPlayerModelsResponse>("inventory")) {}

// ---- Changes

template <class Records>
static auto* Find(Records& records, const std::string& itemId) {
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.ItemId == itemId; });
  return found == records.end() ? nullptr : &*found;
}
template <class Records>
static bool Has(const Records& records, const std::string& id) {
  return std::ranges::any_of(records, [&](const auto& record) { return record.Id == id; });
}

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
static void Tell(Records& changed, const Record& record) {
  if (auto* told = Find(changed, record.ItemId)) {
    *told = record;
  } else {
    changed.push_back(record);
  }
}

// Calls `use` with the list of a TListPlayerModelsResponse that holds items of this kind.
template <class F>
static bool ForListOf(const std::string& itemId, const TListModelsResponse& models, F use) {
  using Owned = TListPlayerModelsResponse;
  if (Has(models.CurrencyListResponse->CurrencyList, itemId)) {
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
    return false;
  }
  return true;
}

static TListPlayerModelsResponse& ItemsOf(Visit& visit) {
  TListPlayerModelsResponse& items = visit.Player().Of<Inventory>().Items;
  for (auto& progress : items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList) {
    progress.Level = int16_t(visit.Player().Level);
  }
  return items;
}
static const TListModelsResponse& Models(Visit& visit) { return visit.World.Of<Catalogue>().Models; }

int32_t AmountOf(World& world, ServerPlayer& player, const std::string& itemId) {
  int32_t amount = 0;
  ForListOf(itemId, world.Of<Catalogue>().Models, [&](auto list) {
    if (auto* held = Find(list(player.Of<Inventory>().Items), itemId)) amount = held->Quantity;
  });
  return amount;
}
int32_t AmountOf(Visit& visit, const std::string& itemId) { return AmountOf(visit.World, visit.Player(), itemId); }
int32_t MostOf(World& world, ServerPlayer& player, const std::string& itemId) {
  return std::max(player.Of<Inventory>().MostBefore[itemId], AmountOf(world, player, itemId));
}

static TPlayerAccountProgression& Progress(Visit& visit) {
  return ItemsOf(visit).PlayerAccountProgressionListResponse->PlayerAccountProgressionList.at(0);
}
static void TellProgress(Visit& visit) {
  visit.Changes.ModifiedPlayerModels->PlayerAccountProgressionListResponse->PlayerAccountProgressionList = {
      Progress(visit)};
}

void Give(Visit& visit, const std::string& itemId, int32_t amount) {
  if (itemId == "account_xp") {
    TPlayerAccountProgression& progress = Progress(visit);
    progress.CurrentLevelExperience = progress.CurrentLevelExperience + amount;
    progress.TotalExperience = progress.TotalExperience + amount;
    return TellProgress(visit);
  }
  const bool isKnown = ForListOf(itemId, Models(visit), [&](auto list) {
    auto& held = FindOrAdd(list(ItemsOf(visit)), itemId);
    int32_t& most = visit.Player().Of<Inventory>().MostBefore[itemId];
    most = std::max<int32_t>(most, held.Quantity);
    held.Quantity = int32_t(std::min<int64_t>(int64_t(held.Quantity) + amount, INT32_MAX));
    Tell(list(*visit.Changes.ModifiedPlayerModels), held);
  });
  if (!isKnown) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, itemId);
  if (amount > 0) Count(visit, Feat::Get, amount, itemId);
}

void Take(Visit& visit, const std::string& itemId, int32_t amount) {
  if (amount < 0 || AmountOf(visit, itemId) < amount)
    Visit::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, itemId);
  HoldReward(visit, itemId);
  Give(visit, itemId, -amount);
}

// Refills an energy up to its cap. While it is full no time counts; the next period begins when some is spent.
static void Refill(TPlayerEnergyEntry& energy, int64_t time) {
  static const auto all = Authored<TListGameEnergyResponse>("energies");
  const std::vector<TGameEnergy>& energies = all.GameEnergyReponse;
  const auto model = std::ranges::find_if(energies, [&](const auto& one) { return one.Id == energy.ItemId; });
  if (model == energies.end()) return;
  energy.LastUpdate = std::min<int64_t>(energy.LastUpdate, time);  // the clock may have been set back
  const int64_t periods = (time - energy.LastUpdate) / std::max<int64_t>(1, model->RechargePeriod);
  const int64_t amount = energy.CurrentAmount + periods * model->RechargeAmount;
  const bool isFull = amount >= model->DefaultCap;
  energy.CurrentAmount = isFull ? std::max<int32_t>(energy.CurrentAmount, model->DefaultCap) : int32_t(amount);
  energy.LastUpdate = isFull ? time : energy.LastUpdate + periods * model->RechargePeriod;
}

// Returns the energies after refilling them.
static std::vector<TPlayerEnergy>& EnergiesOf(Visit& visit) {
  std::vector<TPlayerEnergy>& all = ItemsOf(visit).PlayerEnergyListResponse->PlayerEnergyList;
  for (TPlayerEnergy& energies : all) {
    for (TPlayerEnergyEntry& energy : energies.PlayerEnergies) Refill(energy, visit.Time);
  }
  return all;
}

void TakeEnergy(Visit& visit, const std::string& energyId, int32_t amount) {
  std::vector<TPlayerEnergy>& all = EnergiesOf(visit);
  for (TPlayerEnergy& energies : all) {
    TPlayerEnergyEntry* energy = Find(energies.PlayerEnergies, energyId);
    if (!energy) continue;
    if (energy->CurrentAmount < amount) Visit::Refuse(TECustomErrorType::ERROR_NOT_ENOUGHT_ITEM_EXCEPTION, energyId);
    energy->CurrentAmount = energy->CurrentAmount - amount;
    visit.Changes.ModifiedPlayerModels->PlayerEnergyListResponse->PlayerEnergyList = all;
    return;
  }
  Take(visit, energyId, amount);  // some energies are tokens
}

// ---- Responses

static void TellItems(TListPlayerModelsResponse& told, Visit& visit) {
  UpdateLiveOps(visit, ItemsOf(visit));
  EnergiesOf(visit);
  told = ItemsOf(visit);
  TellAlliance(visit, told);
  TellWheels(visit, told);
}
static const Answer _items("/playermodel/listPlayerModels", &TellItems);

template <class Record>
static bool IsAmong(const Record& record, const std::vector<std::string>& ids) {
  auto isIn = [&](const std::string& id) { return std::ranges::find(ids, id) != ids.end(); };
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
static void TellSomeItems(const TListPlayerModelsByIdsRequest& asked, TListPlayerModelsResponse& told, Visit& visit) {
  TellItems(told, visit);
  Keep(asked.PlayerModelIds, told.PlayerCurrencyListResponse->PlayerCurrencyList,
       told.PlayerMaterialListResponse->PlayerMaterialList, told.PlayerPotionListResponse->PlayerPotionList,
       told.PlayerTokenListResponse->PlayerTokenList, told.PlayerCharacterPieceListResponse->PlayerCharacterPieceList,
       told.PlayerCharacterListResponse->PlayerCharacterList, told.PlayerBankListResponse->PlayerBankList,
       told.PlayerAccountProgressionListResponse->PlayerAccountProgressionList,
       told.PlayerAllianceListResponse->PlayerAllianceList,
       told.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList,
       told.PlayerLiveOpsEventListResponse->PlayerLiveOpsEventList, told.PlayerStoreListResponse->PlayerStoreList,
       told.PlayerDeliverySlotListResponse->PlayerDeliverySlotList,
       told.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList,
       told.ScheduledPeriodicRewardListResponse->ScheduledPeriodicRewardList);
}
static const Answer _someItems("/playermodel/listPlayerModelsByIds", &TellSomeItems);

static void TellEnergies(TPlayerEnergy& told, Visit& visit) {
  const std::vector<TPlayerEnergy>& energies = EnergiesOf(visit);
  if (!energies.empty()) told = energies[0];
}
static const Answer _energies("/energy/listPlayer", &TellEnergies);

static void TellCounters(TPlayerEnergyPaymentCounters& told, Visit& visit) {
  told.PlayerCounterPlayerPayment =
      ItemsOf(visit).PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList;
}
static const Answer _counters("/energy/listCounterPlayerPayment", &TellCounters);

static void NothingToTell() {}
static const Answer _cleanup("/cleanup/v1/cleanup", &NothingToTell);

// ---- Recipes

void Pay(Visit& visit, const std::vector<TRecipeIngredient>& price, const std::string& defaultItem) {
  auto itemOf = [&](const TRecipeIngredient& part) {
    return part.ItemId.empty() ? defaultItem : std::string(part.ItemId);
  };
  for (const TRecipeIngredient& part : price) {
    if (AmountOf(visit, itemOf(part)) >= part.Amount) continue;
    Visit::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, itemOf(part));
  }
  for (const TRecipeIngredient& part : price) Take(visit, itemOf(part), part.Amount);
}

template <class Recipes>
static const auto& Use(Visit& visit, const Recipes& recipes, const std::string& id, const std::string& forItem,
                       const std::string& defaultItem = "") {
  const auto& recipe = RecipeFor(recipes, id, forItem);
  Pay(visit, recipe.Ingredients, defaultItem);
  return recipe;
}

// Returns the experience that this level needs according to the curve; 0: it is the last level.
static int32_t ExperienceAt(Visit& visit, const std::string& curve, int32_t level) {
  for (const TRewardedLevelCurve& one : Models(visit).RewardedLevelCurveListResponse->RewardedLevelCurveList) {
    if (one.Id != curve) continue;
    auto entry = one.RewardedLevelCurveEntries.find(int16_t(level));
    return entry == one.RewardedLevelCurveEntries.end() ? 0 : int32_t(entry->second.Value);
  }
  return 0;
}

template <class Grown>
static bool Rise(Visit& visit, Grown& grown, const std::string& curve) {
  const int32_t needed = ExperienceAt(visit, curve, grown.Level);
  if (needed < 1 || grown.CurrentLevelExperience < needed) return false;
  grown.CurrentLevelExperience = grown.CurrentLevelExperience - needed;
  grown.Level = int16_t(grown.Level + 1);
  return true;
}

void TellDrops(Visit& visit, const std::vector<TItemDrop>& given) {
  std::vector<TRequestItemDrop> drops = visit.Changes.RequestItemDrops;
  for (const TItemDrop& one : given) {
    if (!IsGadget(one.ItemId)) drops.emplace_back().ItemDrop = one;  // gadgets were reported when they were given
  }
  visit.Changes.RequestItemDrops = std::move(drops);
}
void Drop(Visit& visit, const std::string& itemId, int32_t amount) {
  Give(visit, itemId, amount);
  TItemDrop drop;
  drop.ItemId = itemId;
  drop.Amount = amount;
  TellDrops(visit, {drop});
}

static void RaisePlayer(const TUpgradePlayerLevelRecipeRequest& asked, Visit& visit) {
  const std::string progression = Models(visit).AccountProgressionListResponse->AccountProgressionList.at(0).Id;
  const int32_t needed = ExperienceAt(visit, "level_curve_player", Progress(visit).Level);
  if (needed < 1 || Progress(visit).CurrentLevelExperience < needed) {
    Visit::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  }
  Use(visit, Models(visit).UpgradePlayerLevelRecipeListResponse->UpgradePlayerLevelRecipeList, asked.RecipeId,
      progression);
  TPlayerAccountProgression& progress = Progress(visit);
  Rise(visit, progress, "level_curve_player");
  visit.Player().Level = progress.Level;
  TellProgress(visit);
  Drop(visit, "gems", 5);
  for (const TBank& bank : Models(visit).BankListResponse->BankList) {
    if (bank.RequiredPlayerLevel <= progress.Level && AmountOf(visit, bank.Id) < 1) Drop(visit, bank.Id, 1);
  }
}
static const Answer _raisePlayer("/recipe/processUpgradePlayerLevelRecipe", &RaisePlayer);

static TPlayerCharacter& Character(Visit& visit, const std::string& id) {
  auto* character = Find(ItemsOf(visit).PlayerCharacterListResponse->PlayerCharacterList, id);
  if (!character) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_PLAYER_ITEM_NOT_FOUND, id);
  return *character;
}
static void TellCharacter(Visit& visit, const TPlayerCharacter& character) {
  Tell(visit.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList, character);
}

static void RaiseCharacter(const TUpgradeCharacterLevelRecipeRequest& asked, Visit& visit) {
  TPlayerCharacter& character = Character(visit, asked.CharacterId);
  const auto& recipes = Models(visit).UpgradeCharacterLevelRecipeListResponse->UpgradeCharacterLevelRecipeList;
  RecipeFor(recipes, asked.RecipeId, asked.CharacterId);
  if (!Rise(visit, character, "level_curve_character")) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  int32_t levels = 1;
  while (Rise(visit, character, "level_curve_character")) ++levels;
  Count(visit, Feat::RaiseHero, levels);
  TellCharacter(visit, character);
}
static const Answer _raiseCharacter("/recipe/processUpgradeCharacterLevelRecipe", &RaiseCharacter);

// Returns the price of the experience in gold. Each level has its own price per point.
static int32_t GoldFor(Visit& visit, const TPlayerCharacter& character, int32_t experience,
                       const TConsumePotionRecipe& recipe) {
  int32_t gold = 0, gained = character.CurrentLevelExperience;
  for (int32_t level = character.Level; experience > 0; ++level, gained = 0) {
    const int32_t needed = ExperienceAt(visit, "level_curve_character", level);
    if (needed < 1) break;
    const int32_t part = std::min(experience, std::max(0, needed - gained));
    for (const TIngredientMultiplier& price : recipe.FloatIngredientMultiplier) {
      if (level < price.LevelRange->MinLevel || level > price.LevelRange->MaxLevel) continue;
      gold += int32_t(float(price.MultiplierWithDecimalPrecision) * float(part));
    }
    experience -= part;
  }
  return gold;
}

static void FeedPotions(const TConsumePotionRecipeRequest& asked, Visit& visit) {
  const auto& recipes = Models(visit).ConsumePotionRecipeListResponse->ConsumePotionRecipeList;
  TPlayerCharacter& character = Character(visit, asked.CharacterId);
  if (ExperienceAt(visit, "level_curve_character", character.Level) < 1) {
    Visit::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  }
  int32_t experience = 0;
  for (const auto& [id, count] : asked.PotionIdsAndCycles) {
    if (count < 1 || AmountOf(visit, id) < count) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, id);
    for (const TPotion& potion : Models(visit).PotionListResponse->PotionList) {
      if (potion.Id == id) experience += potion.ExperiencePoints * count;
    }
  }
  Take(visit, "gold", GoldFor(visit, character, experience, Use(visit, recipes, asked.RecipeId, asked.CharacterId)));
  for (const auto& [id, count] : asked.PotionIdsAndCycles) {
    Take(visit, id, count);
    Count(visit, Feat::UsePotion, count);
  }
  character.CurrentLevelExperience = character.CurrentLevelExperience + experience;
  character.TotalExperience = character.TotalExperience + experience;
  TellCharacter(visit, character);
}
static const Answer _potions("/recipe/processConsumePotionRecipeWithMultiplier", &FeedPotions);

static void Unlock(const TUnlockCharacterRecipeRequest& asked, Visit& visit) {
  auto& characters = ItemsOf(visit).PlayerCharacterListResponse->PlayerCharacterList;
  if (Find(characters, asked.CharacterId)) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  const TUnlockCharacterRecipe& recipe =
      Use(visit, Models(visit).UnlockCharacterRecipeListResponse->UnlockCharacterRecipeList, asked.RecipeId,
          asked.CharacterId, "piece_" + asked.CharacterId);
  TPlayerCharacter& character = FindOrAdd(characters, asked.CharacterId);
  character.Quantity = 1;
  character.Level = int16_t(1);
  character.Quality = recipe.TargetQuality;
  character.Evolution = 1;
  TellCharacter(visit, character);
}
static const Answer _unlock("/recipe/processUnlockCharacterRecipe", &Unlock);

}  // namespace Quib::Samples
