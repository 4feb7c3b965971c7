// The boosts and effects that characters get from their gadgets: from single ones, and from sets.

#include <algorithm>

#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"

namespace Quib {

using Battle::BattleUtils;
using Battle::CustomFloat;
using Client::TGadgetSetEffect;

// ---- Sets

bool GadgetService::IsBaseSet(const std::string& setId) const {
  const Set set = GetGadgetSetById(setId);
  return !set || !set->HasBaseSet();
}
std::string GadgetService::GetBaseSetId(const std::string& setId) const {
  return IsBaseSet(setId) ? setId : GetGadgetSetById(setId)->BaseSetId();
}
bool GadgetService::PlayerHasGadgetsWithBaseSet() const {
  return std::ranges::any_of(_gadgetsBySet,
                             [&](const auto& set) { return !set.second.empty() && !IsBaseSet(set.first); });
}

bool GadgetService::CanCharacterUseGadgetSetEffect(const TGadgetSetEffect& effect,
                                                   const std::string& characterId) const {
  if (effect.RestrictedSkillItemGroup.empty()) return true;
  const auto group = _charactersByItemGroup.find(effect.RestrictedSkillItemGroup);
  return group != _charactersByItemGroup.end() && std::ranges::find(group->second, characterId) != group->second.end();
}
const TGadgetSetEffect* GadgetService::GetRestrictedSetEffect(const GIGadgetSet& set) const {
  const Set base = GetGadgetSetById(set.BaseSetId());
  for (const GIGadgetSet* part : {&set, static_cast<const GIGadgetSet*>(base.get())}) {
    if (!part) continue;
    for (const TGadgetSetEffect& effect : part->GadgetEffect()) {
      if (!effect.RestrictedSkillItemGroup.empty()) return &effect;
    }
  }
  return nullptr;
}
std::string GadgetService::GetRestrictedSkillLocKey(const GIGadgetSet& set) const {
  const TGadgetSetEffect* effect = GetRestrictedSetEffect(set);
  return effect ? effect->RestrictedSkillLoc : "";
}
std::pair<GadgetService::Set, int32_t> GadgetService::GetGadgetSetBySkill(const std::string& skillId) const {
  const auto set = _setsBySkill.find(skillId);
  return set == _setsBySkill.end() ? std::pair<Set, int32_t>() : set->second;
}

// Unrestricted effects come first, then those that take fewer gadgets.
GadgetService::Effects GadgetService::SortEffects(const GIGadgetSet& set, const GIGadgetSet* baseSet) {
  Effects effects;
  for (const TGadgetSetEffect& effect : set.GadgetEffect()) effects.push_back(&effect);
  if (baseSet) {
    for (const TGadgetSetEffect& effect : baseSet->GadgetEffect()) effects.push_back(&effect);
  }
  std::ranges::stable_sort(effects, {}, [](const TGadgetSetEffect* effect) {
    return std::pair(!effect->RestrictedSkillItemGroup.empty(), int32_t(effect->RequiredGadgetCount));
  });
  return effects;
}

// ---- How many gadgets of each set a character wears

GadgetService::SetCounts GadgetService::CountSets(const Ids& setIds) const {
  SetCounts counts;
  auto count = [&](const Set& set) {
    if (!set) return;
    const auto entry = std::ranges::find(counts, set, &SetCounts::value_type::first);
    if (entry == counts.end()) {
      counts.emplace_back(set, 1);
    } else {
      ++entry->second;
    }
  };
  for (const std::string& id : setIds) {
    const Set set = GetGadgetSetById(id);
    count(set);
    if (set && set->HasBaseSet()) count(GetGadgetSetById(set->BaseSetId()));
  }
  return counts;
}

template <class Gadgets, class F>
static GadgetService::Ids SetIds(const Gadgets& gadgets, F setIdOf) {
  GadgetService::Ids ids;
  for (const auto& gadget : gadgets) ids.push_back(setIdOf(gadget));
  return ids;
}
GadgetService::Ids GadgetService::SetsWornBy(const std::string& characterId) const {
  return SetIds(GetGadgetsEquippedByCharacter(characterId), [](const Gadget& gadget) { return gadget->GadgetSetId; });
}
GadgetService::SetCounts GadgetService::CountGadgetsBySet(const std::vector<Battle::BattleGadget>& gadgets) const {
  return CountSets(SetIds(gadgets, [](const Battle::BattleGadget& gadget) { return gadget.SetId; }));
}

// A single gadget is no set, even if an effect takes only one.
std::vector<GadgetService::GadgetSetEquippedData> GadgetService::ActiveSets(const SetCounts& counts) {
  std::vector<GadgetSetEquippedData> sets;
  for (const auto& [set, count] : counts) {
    const Effects effects = SortEffects(*set);
    auto isReached = [&](const TGadgetSetEffect* effect) { return count > 1 && count >= effect->RequiredGadgetCount; };
    sets.push_back({.GadgetSet = set,
                    .PartialSetEquipped = std::ranges::any_of(effects, isReached),
                    .FullSetEquipped = !effects.empty() && isReached(effects.back()),
                    .GadgetCount = count});
  }
  return sets;
}
std::vector<GadgetService::GadgetSetEquippedData> GadgetService::GetGadgetSetData(
    const std::string& characterId) const {
  return ActiveSets(CountSets(SetsWornBy(characterId)));
}
std::vector<GadgetService::GadgetSetEquippedData> GadgetService::GetGadgetSetDataFromBattleGadgets(
    const std::vector<Client::TBattleGadget>& gadgets) const {
  return ActiveSets(
      CountSets(SetIds(gadgets, [](const Client::TBattleGadget& gadget) { return std::string(gadget.SetId); })));
}

// Ascending: sets with a base come first, then those with fewer gadgets.
void GadgetService::SortGadgetSetDataList(std::vector<GadgetSetEquippedData>& sets, bool ascend) {
  auto key = [](const GadgetSetEquippedData& set) {
    return std::tuple(!set.GadgetSet->HasBaseSet(), set.GadgetCount, set.GadgetSet->Name());
  };
  std::ranges::sort(sets, [&](const auto& a, const auto& b) { return ascend ? key(a) < key(b) : key(b) < key(a); });
}

// ---- What gadgets and sets add

Battle::StatBoosts GadgetService::GetTotalGadgetBoostsByCharacter(const std::string& characterId) const {
  Battle::StatBoosts total;
  for (const Gadget& gadget : GetGadgetsEquippedByCharacter(characterId)) {
    total[gadget->PrimaryStat.first] += gadget->PrimaryStat.second;
    for (const auto& [stat, amount] : gadget->SubStats) total[stat] += amount;
  }
  for (const auto& [set, count] : CountSets(SetsWornBy(characterId))) {
    for (const TGadgetSetEffect& effect : set->GadgetEffect()) {
      if (count < effect.RequiredGadgetCount) continue;
      for (const auto& [stat, amount] : effect.Stats) {
        total[Battle::EStatBoostType(stat)] += CustomFloat(amount, BattleUtils::BoostExpParser);
      }
    }
  }
  std::erase_if(total, [](const auto& boost) {  // boosts that only a later version of the game knows
    return std::ranges::find(BattleUtils::AllStatBoostTypes, boost.first) == BattleUtils::AllStatBoostTypes.end();
  });
  return total;
}

Battle::StatBoosts GadgetService::ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson) {
  Battle::StatBoosts total;
  for (auto [worn, stats] : {std::pair("gadgetSets", "activatedStats"), {"gadgets", "stats"}}) {
    const Engine::Any gadgets = characterJson[worn];
    const auto* list = gadgets.As<Engine::ValueList>();
    if (!list) continue;
    for (const Engine::Any& gadget : *list) {
      const Engine::Any amounts = gadget.Is<Engine::ValueMap>() ? gadget[stats] : Engine::Any();
      const auto* map = amounts.As<Engine::ValueMap>();
      if (!map) continue;
      for (const auto& [name, value] : *map) {
        int32_t stat = 0;
        if (!Battle::ReadInteger(name, stat) || !(value.Is<int64_t>() || value.Is<double>())) continue;
        total[Battle::EStatBoostType(stat)] += CustomFloat(int32_t(value.ToInt()), BattleUtils::BoostExpParser);
      }
    }
  }
  return total;
}

// ---- In the battle that runs

void GadgetService::CacheCurrentBattleCharactersGadgets(BattleGadgets attackers, BattleGadgets defenders) {
  _attackersGadgets = std::move(attackers);
  _defendersGadgets = std::move(defenders);
}
std::vector<Battle::BattleGadget> GadgetService::GetBattleGadgetsByCharacter(const std::string& characterId,
                                                                             Battle::EVadovTeam team) const {
  const BattleGadgets none;
  const BattleGadgets& side = team == Battle::EVadovTeam::Team1   ? _attackersGadgets
                              : team == Battle::EVadovTeam::Team2 ? _defendersGadgets
                                                                  : none;
  const auto gadgets = side.find(characterId);
  return gadgets == side.end() ? std::vector<Battle::BattleGadget>() : gadgets->second;
}

}  // namespace Quib
