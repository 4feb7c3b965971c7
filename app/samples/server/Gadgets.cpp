// Gadgets: the kinds, who wears them, and the changes that players make.

#include "app/samples/server/Gadgets.h"

#include <algorithm>
#include <random>
#include <set>

#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "engine/files/Crypto.h"
#include "protocol/battle_parameters.h"
#include "protocol/envelope.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

static const TListPlayerGadgetsResponse& AuthoredGadgets() {
  static const auto authored = Authored<TListPlayerGadgetsResponse>("gadgets");
  return authored;
}
template <class Records>
static const auto* Find(const Records& records, const std::string& id) {  // null if there is none
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.Identifier == id; });
  return found == records.end() ? nullptr : &*found;
}

PlayerGadgets::PlayerGadgets() : All(AuthoredGadgets().PlayerGadgets), Limit(AuthoredGadgets().InventoryLimit) {}

static void List(const TListPlayerGadgetsRequest&, TListPlayerGadgetsResponse& response, ServerCall& call) {
  FreeDefenders(call);
  const auto& owned = call.Player().Of<PlayerGadgets>();
  response = AuthoredGadgets();
  response.PlayerGadgets = owned.All;
  response.InventoryLimit = owned.Limit;
  for (const auto& [character, states] : owned.Blocked) response.BlockedCharacters[character] = states;
}
static const Endpoint _list("/gadgets/listPlayerGadgets", &List);

// ---- Random values

namespace {

// Draws random values for a gadget. The same gadget always gets the same values at a level, so that repeating a refused
// request gives no second chance.
class Luck {
 public:
  Luck(const std::string& gadgetId, int32_t level) {
    const std::string draw = gadgetId + " " + std::to_string(level);
    std::seed_seq seed(draw.begin(), draw.end());
    _random.seed(seed);
  }

  int32_t Below(size_t count) { return int32_t(_random() % uint32_t(count)); }
  int32_t Amount(int32_t minimum, int32_t maximum) {  // in steps of 10, which is a thousandth
    return minimum + 10 * Below(size_t((maximum - minimum) / 10 + 1));
  }

 private:
  std::mt19937 _random;
};

}  // namespace

static void AddSubStat(TPlayerGadget& gadget, const TGadgetRarity& rarity, Luck& luck) {
  std::vector<int32_t> others;
  for (const auto& [stat, gained] : rarity.AllowedSubStat) {
    const bool isThere = std::ranges::any_of(gadget.SubStats, [&](const auto& one) { return one.contains(stat); });
    if (!isThere) others.push_back(stat);
  }
  if (int32_t(gadget.SubStats.size()) < rarity.MaxSubStats && !others.empty()) {
    const int32_t stat = others[size_t(luck.Below(others.size()))];
    const TGadgetStatProgression& gained = rarity.AllowedSubStat.at(stat);
    gadget.SubStats.push_back({{stat, luck.Amount(gained.InitialMinValue, gained.InitialMaxValue)}});
    return;
  }
  auto& grown = gadget.SubStats[size_t(luck.Below(gadget.SubStats.size()))];
  for (auto& [stat, amount] : grown) {
    const TGadgetStatProgression& gained = rarity.AllowedSubStat.at(stat);
    amount += luck.Amount(gained.IncreaseMinValue, gained.IncreaseMaxValue);
  }
}

bool IsGadget(const std::string& itemId) { return Find(AuthoredGadgets().GadgetDrops, itemId) != nullptr; }

const TPlayerGadget* GiveGadget(ServerCall& call, const std::string& gadgetDropId) {
  const TGadgetDrop* kind = Find(AuthoredGadgets().GadgetDrops, gadgetDropId);
  if (!kind) return nullptr;
  const TGadgetRarity& rarity = *Find(AuthoredGadgets().GadgetRarities, kind->RarityId);
  TPlayerGadget& gadget = call.Player().Of<PlayerGadgets>().All.emplace_back(AuthoredGadgets().PlayerGadgets[0]);
  gadget.PlayerGadgetId = Engine::Uuid();
  gadget.GadgetRarityId = kind->RarityId;
  gadget.GadgetSetId = kind->SetId;
  gadget.SubStats.clear();
  Luck luck(gadget.PlayerGadgetId, 1);
  const auto& [stat, primary] =
      rarity.AllowedPrimaryStat.Entries()[size_t(luck.Below(rarity.AllowedPrimaryStat.size()))];
  gadget.PrimaryStat->Stat = stat;
  gadget.PrimaryStat->Value = luck.Amount(primary.InitialMinValue, primary.InitialMaxValue);
  while (int32_t(gadget.SubStats.size()) < rarity.InitialSubStats) AddSubStat(gadget, rarity, luck);
  call.Changes.RequestItemDrops.emplace_back().PlayerGadget = gadget;
  return &gadget;
}

// ---- Changes. A package of changes is accepted or refused as a whole

static constexpr int32_t _slots = 4;  // per character

namespace {

struct Package {
  PlayerGadgets Gadgets;
  std::set<std::string> Owners;          // the player's characters
  std::map<std::string, int32_t> Price;  // by item; negative: the player receives it

  void Take(const TPlayerGadgetChange& change);

 private:
  void CheckBlocked(const std::string& characterId) const {
    if (Gadgets.Blocked.contains(characterId)) ServerCall::Refuse(ERROR_GADGETS_CHARACTER_BLOCKED, characterId);
  }
  void Add(const TQuantifiedGameItemReferenceCurve& curve, int32_t level, int32_t sign);
  void Equip(TPlayerGadget& gadget, const TPlayerGadgetChange& change);
  void RaiseLevel(TPlayerGadget& gadget, const TPlayerGadgetChange& change);
};

}  // namespace

void Package::Add(const TQuantifiedGameItemReferenceCurve& curve, int32_t level, int32_t sign) {
  const auto step = curve.PaymentItems.find(level);
  if (step == curve.PaymentItems.end()) return;
  for (const auto& item : step->second) Price[item.ItemIdentifier] += item.ItemAmount * sign;
}

void Package::Equip(TPlayerGadget& gadget, const TPlayerGadgetChange& change) {
  if (!Owners.contains(change.EquippedByCharacter) || change.EquippedSlot < 0 || change.EquippedSlot >= _slots) {
    ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
  }
  const bool isTaken = std::ranges::any_of(Gadgets.All, [&](const TPlayerGadget& other) {
    return other.EquippedByCharacter == change.EquippedByCharacter && other.EquippedSlot == change.EquippedSlot;
  });
  if (isTaken || !gadget.EquippedByCharacter.empty()) ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
  CheckBlocked(change.EquippedByCharacter);
  gadget.EquippedByCharacter = change.EquippedByCharacter;
  gadget.EquippedSlot = change.EquippedSlot;
}

void Package::RaiseLevel(TPlayerGadget& gadget, const TPlayerGadgetChange& change) {
  const TGadgetRarity& rarity = *Find(AuthoredGadgets().GadgetRarities, gadget.GadgetRarityId);
  if (gadget.Level != change.OldLevel || change.NewLevel <= change.OldLevel || change.NewLevel > rarity.MaxLevel) {
    ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
  }
  while (gadget.Level < change.NewLevel) {
    gadget.Level = gadget.Level + 1;
    Add(*rarity.LevelUpCurve, gadget.Level, 1);
    Luck luck(gadget.PlayerGadgetId, gadget.Level);
    const auto& primary = rarity.AllowedPrimaryStat.at(int32_t(gadget.PrimaryStat->Stat));
    gadget.PrimaryStat->Value =
        gadget.PrimaryStat->Value + luck.Amount(primary.IncreaseMinValue, primary.IncreaseMaxValue);
    if (gadget.Level % rarity.SubStatUpgradeInterval == 0) AddSubStat(gadget, rarity, luck);
  }
}

void Package::Take(const TPlayerGadgetChange& change) {
  const auto gadget = std::ranges::find_if(
      Gadgets.All, [&](const TPlayerGadget& one) { return one.PlayerGadgetId == change.GadgetId; });
  if (gadget == Gadgets.All.end()) ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
  const TGadgetRarity& rarity = *Find(AuthoredGadgets().GadgetRarities, gadget->GadgetRarityId);
  const bool isMark =
      change.GadgetChangeType == TEGadgetChangeType::NEW || change.GadgetChangeType == TEGadgetChangeType::FAVORITE;
  if (!isMark) CheckBlocked(gadget->EquippedByCharacter);
  switch (change.GadgetChangeType) {
    case TEGadgetChangeType::NEW:
      gadget->NewFlag = change.NewFlag;
      break;
    case TEGadgetChangeType::FAVORITE:
      gadget->Favorite = change.Favorite;
      break;
    case TEGadgetChangeType::LEVEL_UP:
      RaiseLevel(*gadget, change);
      break;
    case TEGadgetChangeType::EQUIPPED_BY_CHARACTER:
      Equip(*gadget, change);
      break;
    case TEGadgetChangeType::UNEQUIPPED_BY_CHARACTER:
      if (gadget->EquippedByCharacter.empty() || gadget->EquippedByCharacter != change.UnequippedByCharacter) {
        ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
      }
      Add(*rarity.UnequipCostCurve, gadget->Level, 1);
      gadget->EquippedByCharacter = "";
      gadget->EquippedSlot = -1;
      break;
    case TEGadgetChangeType::RECYCLE:
      if (!gadget->EquippedByCharacter.empty()) ServerCall::Refuse(ERROR_GADGETS_UPDATE, change.GadgetId);
      Add(*rarity.DustConversionCurve, gadget->Level, -1);
      Gadgets.All.erase(gadget);
      break;
  }
}

static void Update(const TUpdatePlayerGadgetsRequest& request, TUpdatePlayerGadgetsResponse& response,
                   ServerCall& call) {
  FreeDefenders(call);
  auto& owned = call.Player().Of<PlayerGadgets>();
  Package package{owned, {}, {}};
  for (const auto& character : call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
    package.Owners.insert(character.ItemId);
  }
  std::set<std::string> changed;
  for (const TPlayerGadgetChange& change : request.PlayerGadgetChanges) {
    package.Take(change);
    changed.insert(change.GadgetId);
  }
  for (const auto& [item, amount] : package.Price) {
    if (AmountOf(call, item) < amount) ServerCall::Refuse(ERROR_GADGETS_UPDATE, item);
  }
  for (const auto& [item, amount] : package.Price) Give(call, item, -amount);
  owned = std::move(package.Gadgets);
  std::ranges::copy_if(owned.All, std::back_inserter(response.ModifiedGadgets),
                       [&](const TPlayerGadget& gadget) { return changed.contains(gadget.PlayerGadgetId); });
}
static const Endpoint _update("/gadgets/updatePlayerGadgets", &Update);

// ---- In battles

static void Count(const std::string& setId, std::vector<TBattleGadgetSet>& sets) {
  if (setId.empty()) return;
  auto set = std::ranges::find_if(sets, [&](const TBattleGadgetSet& one) { return one.SetId == setId; });
  if (set == sets.end()) {
    sets.emplace_back().SetId = setId;
    set = sets.end() - 1;
  }
  set->Quantity = set->Quantity + 1;
}

static void Activate(TBattleGadgetSet& worn, const std::string& characterId) {
  for (const TGadgetSetEffect& effect : Find(AuthoredGadgets().GadgetSets, worn.SetId)->GadgetEffectList) {
    if (worn.Quantity < effect.RequiredGadgetCount) continue;
    for (const auto& [stat, amount] : effect.Stats) { worn.ActivatedStats[stat] = worn.ActivatedStats[stat] + amount; }
    const auto& groups = AuthoredGadgets().RestrictedSkillCharactersItemGroups;
    const auto group = groups.find(std::string(effect.RestrictedSkillItemGroup));
    const bool isAllowed = effect.RestrictedSkillItemGroup.empty() ||
                           (group != groups.end() && std::ranges::count(group->second, characterId) > 0);
    if (!isAllowed) continue;
    for (const std::string& skill : effect.Skills) worn.ActivatedInjectableSkills.push_back(skill);
  }
}

void AddGadgets(ServerPlayer& player, TBattleCharacter& fighter) {
  std::vector<TBattleGadgetSet> sets;
  for (const TPlayerGadget& gadget : player.Of<PlayerGadgets>().All) {
    if (gadget.EquippedByCharacter.empty() || gadget.EquippedByCharacter != fighter.Identifier) continue;
    TBattleGadget& worn = fighter.Gadgets.emplace_back();
    worn.RarityId = gadget.GadgetRarityId;
    worn.SetId = gadget.GadgetSetId;
    worn.Level = gadget.Level;
    worn.PrimaryStatType = gadget.PrimaryStat->Stat;
    worn.Stats[gadget.PrimaryStat->Stat] = gadget.PrimaryStat->Value;
    for (const auto& gained : gadget.SubStats) {
      for (const auto& [stat, amount] : gained) worn.Stats[stat] = worn.Stats[stat] + amount;
    }
    Count(gadget.GadgetSetId, sets);
    Count(Find(AuthoredGadgets().GadgetSets, gadget.GadgetSetId)->BaseSetId, sets);
  }
  for (TBattleGadgetSet& set : sets) Activate(set, fighter.Identifier);
  fighter.GadgetSets = std::move(sets);
}

}  // namespace Quib::Samples
