// Compares stats, power and whole hits with the independent model.

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "tests/support/BattleOracle.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using BattleOracle::Case;
using BattleOracle::Decimal;
using BattleOracle::Show;
using BattleOracle::Split;
using BattleOracle::Words;
using Support::OneAgainstOne;

// Keeps the given base and reaches the wanted value by adding the difference as a flat bonus: 250
// over a base of 200 needs a bonus of 50. No multiplier is set, so the bonus isn't scaled.
static FloatRangeStat Changed(CustomFloat value, CustomFloat base) {
  FloatRangeStat stat(base, CustomFloat::Zero, CustomFloat::MaxValue);
  stat.AddFlatBonus(value - base);
  return stat;
}

// Replays one "hit name=value ..." command in a real battle and reports what happened as
// "name=value" words, the form that the expected results have.
static std::string RunHit(const Words& words) {
  std::map<std::string, CustomFloat> numbers;
  for (size_t i = 1; i < words.size(); ++i) {
    size_t sign = words[i].find('=');
    numbers[words[i].substr(0, sign)] = Decimal(words[i].substr(sign + 1));
  }
  OneAgainstOne battle({.Id = "attacker"}, {.Id = "defender"}, int32_t(numbers["seed"].Value));
  // These are references into the fighters, so the stats have to be replaced before the hit is
  // dealt.
  VadovCharacterStats &attacker = battle.Attacker.Stats, &defender = battle.Defender.Stats;
  attacker.Attack = Changed(numbers["attack"], numbers["attackbase"]);
  attacker.CriticalChance = PercentStat(numbers["critical"]);
  attacker.CriticalDamage = Changed(numbers["cdamage"], CustomFloat::Zero);
  attacker.Piercing = Changed(numbers["piercing"], CustomFloat::Zero);
  attacker.LifestealPercent = PercentStat(numbers["lifesteal"]);
  defender.Defense = Changed(numbers["defense"], CustomFloat::Zero);
  defender.CriticalDefense = Changed(numbers["cdefense"], CustomFloat::Zero);
  defender.CounterChance = PercentStat(numbers["counter"]);
  DamageEffect hit;
  hit.CanDealCriticalDamage = true;
  hit.Power = numbers["power"];
  hit.Variance = numbers["variance"];
  battle.Hit(hit);

  std::string result;
  int32_t heal = 0, counters = 0;
  // As gives null for an outcome of another type. Should several of one type turn up, the last
  // damage and the last heal are reported, while counters are added up.
  for (const BaseEffectOutcome* outcome : battle.Context.NewOutcomes) {
    if (const auto* damage = outcome->As<DamageOutcome>()) {
      result = "attackpower=" + Show(damage->VariantAttackPower) +
               " iscritical=" + (damage->IsCriticalHit ? "1" : "0") + " damage=" + std::to_string(damage->Delta);
    }
    if (const auto* healing = outcome->As<HealOutcome>()) heal = healing->HealAmount;
    counters += outcome->As<CounterOutcome>() != nullptr;
  }
  result += " health=" + std::to_string(defender.Health.CurrentValue());
  // The heal is reported only with lifesteal, and the counters only if the defender lives, so some
  // results have fewer words.
  if (numbers["lifesteal"].Sign() > 0) result += " heal=" + std::to_string(heal);
  if (battle.Defender.IsAlive()) result += " countered=" + std::to_string(counters);
  return result + " steps=" + std::to_string(Support::CountSteps(*battle.Model));
}

// Words 1 to 4 set up the health; the rest are changes such as "damage:120", applied in turn. The
// amount after "lose:" is ignored.
static std::string RunHealth(const Words& words) {
  OneAgainstOne battle;
  // The limits are set before the stat is built, because HealthStat gets the provider and the
  // names of the two variables, not their values.
  battle.Data->SetGlobal(EGlobalVadovVariable::MaxHealthMinPercentage, Decimal(words[2]));
  battle.Data->SetGlobal(EGlobalVadovVariable::MaxHealthMaxPercentage, Decimal(words[3]));
  VadovCharacter& fighter = battle.Attacker;
  HealthStat& health = fighter.Stats.Health;
  // Assigning through the reference replaces the fighter's own health, so Damage, Heal and Revive
  // below work on the same stat as the bonuses.
  health = HealthStat(std::stoi(words[1]), *battle.Data->GetGlobalDataProvider(),
                      EGlobalVadovVariable::MaxHealthMinPercentage, EGlobalVadovVariable::MaxHealthMaxPercentage,
                      std::stoi(words[4]), true);
  for (size_t i = 5; i < words.size(); ++i) {
    Words change = Split(words[i], ':');
    if (change[0] == "flat") health.AddFlatBonus(Decimal(change[1]));
    if (change[0] == "base") health.AddBaseMultiplierBonus(Decimal(change[1]));
    if (change[0] == "total") health.AddTotalMultiplierBonus(Decimal(change[1]));
    if (change[0] == "damage") fighter.Damage(std::stoi(change[1]));
    if (change[0] == "heal") fighter.Heal(std::stoi(change[1]));
    if (change[0] == "revive") fighter.Revive(std::stoi(change[1]));
    if (change[0] == "lose") fighter.ApplyLostHpDamage();
  }
  return "current=" + std::to_string(health.CurrentValue()) + " maximum=" + std::to_string(health.BaseValue());
}

// Runs one command on the real code. Its first word picks the branch, and a word that matches none
// is treated as "power".
static std::string Evaluate(const Words& words) {
  if (words[0] == "hit") return RunHit(words);
  if (words[0] == "health") return RunHealth(words);
  if (words[0] == "attribute") {
    std::array<CustomFloatArray, 5> tables;  // quality, level, promotion, evolution, its bonus
    for (size_t i = 0; i < tables.size(); ++i) {
      // A dash leaves the table empty, which stands for a stat without that kind of growth.
      if (words[i + 2] == "-") continue;
      for (const std::string& text : Split(words[i + 2], ';')) {
        tables[i].Values.push_back(Decimal(text).Value);
        tables[i].Exponents.push_back(int8_t(Decimal(text).Exponent()));
      }
    }
    AttributeData attribute(std::stoi(words[1]), tables[0], tables[1], tables[2], tables[3], tables[4]);
    // Words 9 and 10 change places because GetStatValue takes them in the opposite order to the
    // command.
    return Show(attribute.GetStatValue(std::stoi(words[7]), std::stoi(words[8]), std::stoi(words[10]),
                                       std::stoi(words[9]), Decimal(words[11]), Decimal(words[12])));
  }
  std::vector<CustomFloat> n;
  std::transform(words.begin() + 1, words.end(), std::back_inserter(n), Decimal);
  if (words[0] == "range") {
    FloatRangeStat stat(n[0], n[1], n[2]);
    stat.AddFlatBonus(n[3]);
    stat.AddBaseMultiplierBonus(n[4]);
    stat.AddTotalMultiplierBonus(n[5]);
    return Show(stat.BaseValue()) + " " + Show(stat.CurrentValue());
  }
  int32_t evolution = std::stoi(words[10]);
  return Show(BattleUtils::CalculateCharacterPowerAsCustomFloat(n[0], n[1], n[2], n[3], n[4], n[5], n[6], n[7], n[8],
                                                                evolution)) +
         " power " +
         std::to_string(
             BattleUtils::CalculateCharacterPower(n[0], n[1], n[2], n[3], n[4], n[5], n[6], n[7], n[8], evolution));
}

// Removes what a fighter doesn't expose.
static void KeepKnown(Case& one) {
  Words words = Split(one.Result, ' ');
  // Words without "=" are kept, such as the plain numbers of a range; named ones stay only if they
  // are in the list. So "damage=12 rolls=3 health=88" becomes "damage=12 health=88".
  std::erase_if(words, [](const std::string& word) {
    Words shown = {"attackpower", "iscritical", "damage", "health", "heal", "countered", "steps", "current", "maximum"};
    size_t sign = word.find('=');
    return sign != std::string::npos && std::ranges::count(shown, word.substr(0, sign)) == 0;
  });
  one.Result = "";
  for (const std::string& word : words) one.Result += (one.Result.empty() ? "" : " ") + word;
}

static void CompareShown(std::vector<Case> cases) {
  for (Case& one : cases) KeepKnown(one);
  BattleOracle::Compare(cases, Evaluate);
}

TEST(ModelTest, RandomHitsAndRangesEqualTheModel) {
  std::vector<Case> cases = BattleOracle::RandomCases();
  std::erase_if(cases,
                [](const Case& one) { return !one.Command.starts_with("hit") && !one.Command.starts_with("range"); });
  // Guards against a filter that leaves too few cases for the comparison to mean anything.
  ASSERT_GT(cases.size(), 100u);
  CompareShown(cases);
}

TEST(ModelTest, RandomStatsEqualTheModel) {
  std::mt19937 random(7);
  // Both ends are included, so number(0, 3) gives 0 to 3. A share is the same with ",-2" added: 37
  // becomes 0.37.
  auto number = [&](int from, int to) { return std::to_string(from + int(random() % uint32_t(to - from + 1))); };
  auto share = [&](int from, int to) { return number(from, to) + ",-2"; };
  auto table = [&](int from, int to) { return share(from, to) + ";" + share(from, to) + ";" + share(from, to); };
  std::vector<std::string> commands;
  for (int i = 0; i < 200; ++i) {
    std::string health = "health " + number(1, 20000) + " " + share(0, 50) + " " + number(0, 3) + " " + number(0, 9999);
    for (int change = 0; change < 12; ++change) {
      const char* kinds[] = {"flat:", "base:", "total:", "damage:", "heal:", "revive:", "lose:"};
      int kind = int(random() % 7);
      // Changes of the base and total multipliers are shares from -0.9 to 0.9. The others are
      // whole numbers that may be negative, so damage and heals below zero are compared too.
      health += std::string(" ") + kinds[kind] + (kind == 1 || kind == 2 ? share(-90, 90) : number(-500, 5000));
    }
    commands.push_back(health);
    // A table has three entries while the indexes run up to 4, so lookups past the end are
    // covered. One command in four has no promotion table.
    commands.push_back("attribute " + number(0, 9000) + " " + table(100, 300) + " " + table(100, 900) + " " +
                       (i % 4 ? table(100, 130) : "-") + " " + table(100, 200) + " " + table(0, 9000) + " " +
                       number(0, 4) + " " + number(0, 4) + " " + number(0, 4) + " " + number(0, 4) + " " +
                       share(0, 60) + " " + share(0, 60));
    std::string power = "power";
    // The first four are whole numbers and the other five shares up to 3; they become n[0] to n[8]
    // in Evaluate, and the evolution follows as word 10.
    for (int stat = 0; stat < 9; ++stat) power += " " + (stat < 4 ? number(0, 60000) : share(0, 300));
    commands.push_back(power + " " + number(0, 40));
  }
  CompareShown(BattleOracle::Calculate(commands));
}
