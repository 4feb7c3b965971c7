#include "source/Features/BattleModes/BattleCharacterTexts.h"

#include <fmt/ranges.h>

#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::BattleUtils;
using Battle::CustomFloat;
using Battle::StatBoosts;
using Stat = Battle::EStatBoostType;
using Entries = std::vector<std::string>;

// ---- Pieces

static std::string Entry(std::string_view name, const std::string& value) {
  return fmt::format("{{\"{}\": {}}}", name, value);
}
static std::string ListOf(const Entries& entries, std::string_view separator = ", ") {
  return fmt::format("[{}]", fmt::join(entries, separator));
}
static std::string Quoted(std::string_view text) { return fmt::format("\"{}\"", text); }
static std::string Percent(CustomFloat share) { return fmt::format("{:.2f}", (share * 100).ToFloat()); }
static CustomFloat BoostOf(const StatBoosts& boosts, Stat stat) {
  const auto found = boosts.find(stat);
  return found == boosts.end() ? CustomFloat::Zero : found->second;
}

static std::string NameOf(const std::string& itemId) {
  auto item = The<GameItemFacade>()->GetModelById(itemId);
  return item ? item->Name() : "";
}

// ---- Stats

static constexpr std::pair<const char*, Stat> _core[] = {
    {"hp", Stat::Health}, {"attack", Stat::Attack}, {"defense", Stat::Defense}, {"speed", Stat::Speed}};
static constexpr std::pair<const char*, Stat> _secondary[] = {{"piercing", Stat::Piercing},
                                                              {"crit_dmg", Stat::CriticalDamage},
                                                              {"crit_res", Stat::CriticalDefense},
                                                              {"buff_res", Stat::DebuffResistance},
                                                              {"tenacity", Stat::DebuffAccuracy}};

static int32_t Added(const GICharacterAttributeData& character, Stat stat, const StatBoosts& boosts) {
  return CharacterStatGain::OfCoreStat(character, stat, BoostOf(boosts, stat));
}

// The bonuses that boosts add to each stat. `power` is the bonus to the power.
static std::string Bonus(const GICharacterAttributeData& character, const StatBoosts& boosts, std::string power) {
  Entries entries{Entry("power", power)};
  for (const auto& [name, stat] : _core) {
    entries.push_back(Entry(name, std::to_string(std::max(0, Added(character, stat, boosts)))));
  }
  for (const auto& [name, stat] : _secondary) entries.push_back(Entry(name, Percent(BoostOf(boosts, stat))));
  return ListOf(entries);
}

static std::string PowerOf(const GICharacterAttributeData& character, const StatBoosts& boosts) {
  auto boosted = [&](Stat stat) { return character.CoreStat(stat, {}, {}) + Added(character, stat, boosts); };
  const int32_t power = BattleUtils::ClientCalculateCharacterPower(
      boosted(Stat::Attack), boosted(Stat::Defense), boosted(Stat::Health), boosted(Stat::Speed),
      BoostOf(boosts, Stat::Piercing), BoostOf(boosts, Stat::CriticalDamage), BoostOf(boosts, Stat::CriticalDefense),
      BoostOf(boosts, Stat::DebuffResistance), BoostOf(boosts, Stat::DebuffAccuracy), character.Evolution());
  return std::to_string(std::max(0, power - character.BasePower()));
}

std::string BattleCharacterTexts::Stats(const GICharacterAttributeData& character,
                                        const GICharacterAttributeData& recorded,
                                        const Battle::VadovCharacter* fought) {
  Entries base{Entry("power", std::to_string(character.BasePower()))};
  Entries total{Entry("power", std::to_string(character.Power()))};
  for (const auto& [name, stat] : _core) {
    base.push_back(Entry(name, std::to_string(character.CoreStat(stat, {}, {}))));
    total.push_back(Entry(
        name, std::to_string(character.CoreStat(stat, character.StatBoost(stat), character.GadgetTotalBoost(stat)))));
  }
  for (const auto& [name, stat] : _secondary) {
    total.push_back(Entry(name, Percent(character.StatBoost(stat) + character.GadgetTotalBoost(stat))));
  }
  const StatBoosts &sets = recorded.GadgetSetBonusesBoosts, &gadgets = recorded.GadgetsBoosts;
  const Entries summary{Entry("final_hp", std::to_string(fought ? fought->Stats.Health.CurrentValue() : 0)),
                        Entry("turns", std::to_string(fought ? fought->TurnCount : 0))};
  const std::string groups =
      ListOf({Entry("base", ListOf(base)), Entry("gadget_set_bonus", Bonus(character, sets, PowerOf(character, sets))),
              Entry("gadget_bonus", Bonus(character, gadgets, PowerOf(character, gadgets))),
              Entry("boost_bonus", Bonus(character, character.StatBoosts(),
                                         std::to_string(CharacterStatGain::PercentOfPower(character.StatsBoostPower(),
                                                                                          character.BasePower())) +
                                             ".00")),
              Entry("total_stats", ListOf(total)), Entry("battle_summary", ListOf(summary))});
  return StringUtils::FormatJsonForAnalytics(Entry("stats", groups));
}

// ---- Gadgets

// The server's names, misspelt ones included.
static constexpr std::pair<const char*, Stat> _boosted[] = {{"attack", Stat::Attack},
                                                            {"defense", Stat::Defense},
                                                            {"hp", Stat::Health},
                                                            {"piercing", Stat::Piercing},
                                                            {"speed", Stat::Speed},
                                                            {"crit_damag", Stat::CriticalDamage},
                                                            {"crit_res", Stat::CriticalDefense},
                                                            {"tenacity", Stat::DebuffAccuracy},
                                                            {"buff_res", Stat::DebuffResistance}};

static std::string BonusOf(const StatBoosts& boosts, Entries entries = {}) {
  for (const auto& [name, stat] : _boosted) {
    if (BoostOf(boosts, stat) > CustomFloat::Zero) entries.push_back(Entry(name, Percent(BoostOf(boosts, stat))));
  }
  return "\"bonus\": " + ListOf(entries);
}

static std::string PowerEntry(const GICharacterAttributeData& character, const StatBoosts& boosts) {
  auto grown = [&](Stat stat) { return CustomFloat(character.CoreStat(stat, {}, {})) * BoostOf(boosts, stat); };
  const CustomFloat power = BattleUtils::CalculateCharacterPowerAsCustomFloat(
      grown(Stat::Attack), grown(Stat::Defense), grown(Stat::Health), grown(Stat::Speed),
      BoostOf(boosts, Stat::Piercing), BoostOf(boosts, Stat::CriticalDamage), BoostOf(boosts, Stat::CriticalDefense),
      BoostOf(boosts, Stat::DebuffResistance), BoostOf(boosts, Stat::DebuffAccuracy), character.Evolution());
  return Entry("power", std::to_string(power.Ceiling().ToInt()));
}

static std::string GadgetText(const GICharacterAttributeData& character, const std::string& id, int32_t level,
                              const std::string& setId, const std::string& rarityId, const StatBoosts& boosts) {
  return fmt::format(R"({{"id": {}, "level": {}, "set": {}, "rarity": {}, {}}})", Quoted(id), level,
                     Quoted(NameOf(setId)), Quoted(NameOf(rarityId)), BonusOf(boosts, {PowerEntry(character, boosts)}));
}

std::string BattleCharacterTexts::Gadgets(const GICharacterAttributeData& character,
                                          const std::vector<std::shared_ptr<PlayerItemGadget>>& worn) {
  Entries gadgets;
  for (const auto& gadget : worn) {
    StatBoosts boosts(gadget->SubStats.begin(), gadget->SubStats.end());
    boosts.insert(gadget->PrimaryStat);  // not added if a sub-stat has the same type
    gadgets.push_back(GadgetText(character, gadget->PlayerItemId, gadget->Level, gadget->GadgetSetId,
                                 gadget->GadgetRarityId, boosts));
  }
  return StringUtils::FormatJsonForAnalytics(Entry("gadgets", ListOf(gadgets)));
}

std::string BattleCharacterTexts::Gadgets(const GICharacterAttributeData& character,
                                          const Client::TBattleCharacter* record) {
  Entries gadgets;
  if (record) {
    for (const Client::TBattleGadget& gadget : record->Gadgets) {
      gadgets.push_back(GadgetText(character, "gadget id not available for defender", gadget.Level, gadget.SetId,
                                   gadget.RarityId, BattleUtils::ParseBoostDictionary(gadget.Stats)));
    }
  }
  return StringUtils::FormatJsonForAnalytics(Entry("gadgets", ListOf(gadgets)));
}

std::string BattleCharacterTexts::GadgetSets(const Client::TBattleCharacter* record) {
  Entries sets;
  if (record) {
    for (const Client::TBattleGadgetSet& set : record->GadgetSets) {
      const auto worn = std::ranges::count_if(
          record->Gadgets, [&](const Client::TBattleGadget& gadget) { return gadget.SetId == set.SetId; });
      Entries skills;
      for (const std::string& skill : set.ActivatedInjectableSkills) skills.push_back(Entry("name", Quoted(skill)));
      sets.push_back(fmt::format(R"({{"set": {}, "gadgets_equipped": {}, "active_skills": {}, {}}})",
                                 Quoted(NameOf(set.SetId)), worn, ListOf(skills),
                                 BonusOf(BattleUtils::ParseBoostDictionary(set.ActivatedStats))));
    }
  }
  return StringUtils::FormatJsonForAnalytics(Entry("gadget_active_sets", ListOf(sets, ",")));
}

// ---- Synergies. Their format has outer braces, unlike the others

std::string BattleCharacterTexts::Synergies(const std::vector<std::shared_ptr<const SynergyModel>>& received) {
  Entries synergies;
  for (const auto& synergy : received) {
    if (!synergy || synergy->IsTriggerEmpty()) continue;
    Entries tags;
    for (const auto& [tag, count] : synergy->TriggerTagsCount) tags.push_back(Quoted(tag));
    synergies.push_back(
        fmt::format(R"({{"id": {}, "activatedby": {}}})", Quoted(synergy->SynergyData->SkillId), ListOf(tags, ",")));
  }
  return StringUtils::FormatJsonForAnalytics(fmt::format("{{{}, {}}}", Entry("total", std::to_string(synergies.size())),
                                                         Entry("synergies", ListOf(synergies, ","))));
}

}  // namespace Quib
