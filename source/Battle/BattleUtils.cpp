/*
 * Turns a character's base data, growth and boosts into stats, weighs those stats into one power
 * number, and packs input characters into a BattleTeam. The stat functions loop over two tables,
 * one for stats on a growth curve and one for fixed stats, and the power functions combine the
 * nine results. Boosts come as whole ten-thousandths or as CustomFloat maps, and the two
 * ParseBoostDictionary overloads convert between them. The functions share no changing state.
 * BuildBattleTeam computes no stats or power: it copies levels, boosts and power through and sums
 * only the gadget boosts.
 */
#include "source/Battle/BattleUtils.h"

#include <algorithm>
#include <functional>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/DataImport/CharacterData.h"

namespace Quib::Battle {

// Holds the four types of _growingStats followed by the five of _fixedStats, in the same order.
// The size is written out, so a new type needs a new count here as well as a row in one of the
// tables.
const std::array<EStatBoostType, 9> BattleUtils::AllStatBoostTypes = {
    EStatBoostType::Attack,          EStatBoostType::Defense,          EStatBoostType::Health,
    EStatBoostType::Speed,           EStatBoostType::Piercing,         EStatBoostType::CriticalDamage,
    EStatBoostType::CriticalDefense, EStatBoostType::DebuffResistance, EStatBoostType::DebuffAccuracy};

// Multiplies three parts: a weighted sum of the main stats, a factor for evolution, and one plus a
// small share of the secondary stats. It stays in CustomFloat throughout, and rounding is left to
// CalculateCharacterPower.
CustomFloat BattleUtils::CalculateCharacterPowerAsCustomFloat(CustomFloat attack, CustomFloat defense,
                                                              CustomFloat health, CustomFloat speed,
                                                              CustomFloat piercing, CustomFloat criticalDamage,
                                                              CustomFloat criticalDefense, CustomFloat debuffResistance,
                                                              CustomFloat debuffAccuracy, int32_t currentEvo) {
  // The second argument is a power of ten, so attack weighs 2.5 * 1.7 = 4.25, defense 1.75, health
  // 1 and speed about 4.33. Attack 100, defense 100, health 1000 and speed 90 give 425 + 175 +
  // 1000 + 390 + 30, about 2020.
  CustomFloat main = attack * CustomFloat(25, -1) * CustomFloat(17, -1) +
                     defense * CustomFloat(25, -1) * CustomFloat(7, -1) + health +
                     speed * CustomFloat(333333, -5) * CustomFloat(13, -1) + 30;
  // These stats are fractions, and they raise the power by a percentage instead of adding points.
  // Piercing 0.2 and critical damage 0.5 give 0.02 + 0.0165 = 0.0365, or 3.65% more power.
  CustomFloat secondary = piercing * CustomFloat(1, -1) + criticalDamage * CustomFloat(33, -3) +
                          criticalDefense * CustomFloat(33, -3) + debuffResistance * CustomFloat(1, -1) +
                          debuffAccuracy * CustomFloat(1, -1);
  // Evolution 1 gives 0.05 + 0.95 = 1, so it leaves the power as it is. Evolution 30 gives 2.45,
  // and higher ones stay there because of the cap. Evolution 0 gives 0.95.
  CustomFloat evolution = CustomFloat(5, -2) * std::min(currentEvo, 30) + CustomFloat(95, -2);
  return main * evolution * (1 + secondary);
}

// Converts the power to single precision before rounding it, because devices and servers have always done so.
int32_t BattleUtils::CalculateCharacterPower(CustomFloat attack, CustomFloat defense, CustomFloat health,
                                             CustomFloat speed, CustomFloat piercing, CustomFloat criticalDamage,
                                             CustomFloat criticalDefense, CustomFloat debuffResistance,
                                             CustomFloat debuffAccuracy, int32_t currentEvo) {
  // A float has 24 bits of precision, so rounding the CustomFloat directly could give another
  // whole number close to a half or for very large powers.
  return BattleMath::RoundToInt(CalculateCharacterPowerAsCustomFloat(attack, defense, health, speed, piercing,
                                                                     criticalDamage, criticalDefense, debuffResistance,
                                                                     debuffAccuracy, currentEvo)
                                    .ToFloat());
}

// Needs all nine stats in the map and throws KeyNotFoundError if one is absent, so a gap can't
// pass as a zero and lower the power unnoticed.
int32_t BattleUtils::CalculateCharacterPower(const CharacterStats& stats, int32_t evolution) {
  using enum ECharacterStat;
  auto get = [&](ECharacterStat stat) {
    auto found = stats.find(stat);
    if (found == stats.end()) throw Engine::KeyNotFoundError("A stat is missing.", Engine::EnumName(stat));
    return found->second;
  };
  // Health is read under CurrentHealth, the key that _growingStats stores it by.
  return CalculateCharacterPower(get(Attack), get(Defense), get(CurrentHealth), get(Speed), get(Piercing),
                                 get(CriticalDamage), get(CriticalDefense), get(DebuffResistance), get(DebuffAccuracy),
                                 evolution);
}

// Evolution counts twice: first in the growth curves of the stats, then as the factor on the whole
// power. Level, quality, promotion and boosts act through the stats alone.
int32_t BattleUtils::CalculateCharacterPower(const IVadovDataProvider& dataProvider, const std::string& characterId,
                                             int32_t level, int32_t quality, int32_t evolution, int32_t promotion,
                                             const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  return CalculateCharacterPower(GetCharacterStatsAsCustomFloat(dataProvider, characterId, level, quality, evolution,
                                                                promotion, boostMap, gadgetsBoostMap),
                                 evolution);
}

// Takes the four growing stats as whole numbers, so the result can differ slightly from a power
// worked out from unrounded stats. An attack of 100.6 passed as 100 loses 0.6 * 4.25 = 2.55 points
// before the other factors.
int32_t BattleUtils::ClientCalculateCharacterPower(int32_t attack, int32_t defense, int32_t health, int32_t speed,
                                                   CustomFloat piercing, CustomFloat criticalDamage,
                                                   CustomFloat criticalDefense, CustomFloat debuffResistance,
                                                   CustomFloat debuffAccuracy, int32_t currentEvo) {
  return CalculateCharacterPower(CustomFloat(attack), CustomFloat(defense), CustomFloat(health), CustomFloat(speed),
                                 piercing, criticalDamage, criticalDefense, debuffResistance, debuffAccuracy,
                                 currentEvo);
}

// The stats that grow by a curve, and those that are fixed but for their boosts.
struct GrowingStat {
  EStatBoostType Boost;
  ECharacterStat Stat;
  // A pointer to member, so that one loop can read a different curve from the same CharacterData
  // in each turn, as data.*Curve.
  AttributeData CharacterData::* Curve;
};
// Both stat functions loop over this table. A row left out here would leave its stat out of the
// map, and the power calculation would then throw.
static constexpr GrowingStat _growingStats[] = {
    {EStatBoostType::Attack, ECharacterStat::Attack, &CharacterData::Attack},
    {EStatBoostType::Defense, ECharacterStat::Defense, &CharacterData::Defense},
    {EStatBoostType::Health, ECharacterStat::CurrentHealth, &CharacterData::Health},
    {EStatBoostType::Speed, ECharacterStat::Speed, &CharacterData::Speed}};
struct FixedStat {
  EStatBoostType Boost;
  ECharacterStat Stat;
  CustomFloat CharacterData::* Value;
};
// Also the lookup table of GetAdvancedBoostValue, which accepts just the boost types listed here.
static constexpr FixedStat _fixedStats[] = {
    {EStatBoostType::Piercing, ECharacterStat::Piercing, &CharacterData::Piercing},
    {EStatBoostType::CriticalDamage, ECharacterStat::CriticalDamage, &CharacterData::CriticalDamage},
    {EStatBoostType::CriticalDefense, ECharacterStat::CriticalDefense, &CharacterData::CriticalDefense},
    {EStatBoostType::DebuffResistance, ECharacterStat::DebuffResistance, &CharacterData::DebuffResistance},
    {EStatBoostType::DebuffAccuracy, ECharacterStat::DebuffAccuracy, &CharacterData::DebuffAccuracy}};

// Fills one map from both tables, with fractions kept, so the power can be calculated before
// anything is rounded.
BattleUtils::CharacterStats BattleUtils::GetCharacterStatsAsCustomFloat(const IVadovDataProvider& dataProvider,
                                                                        const std::string& characterId, int32_t level,
                                                                        int32_t quality, int32_t evolution,
                                                                        int32_t promotion, const BoostNumbers& boostMap,
                                                                        const BoostNumbers& gadgetsBoostMap) {
  // The character data provider must be set, since it is used here without the check that
  // GetCharacterName makes.
  const CharacterData& data = *dataProvider.GetCharacterDataProvider()->GetCharacterData(characterId);
  CharacterStats stats;
  for (const GrowingStat& one : _growingStats) {
    // The character's own boosts and those of the gadgets go in as separate arguments, because the
    // curve decides how each is applied. They must not be added together first.
    stats[one.Stat] = (data.*one.Curve)
                          .GetStatValue(quality, level, evolution, promotion, GetBoostAmountByType(one.Boost, boostMap),
                                        GetBoostAmountByType(one.Boost, gadgetsBoostMap));
  }
  for (const FixedStat& one : _fixedStats) {
    stats[one.Stat] = GetAdvancedBoostValue(one.Boost, data, boostMap, gadgetsBoostMap);
  }
  return stats;
}

// Gives the same nine stats as whole numbers, but in two units: growing stats in plain points,
// fixed stats in ten-thousandths.
std::map<ECharacterStat, int32_t> BattleUtils::GetCharacterStats(const IVadovDataProvider& dataProvider,
                                                                 const std::string& characterId, int32_t level,
                                                                 int32_t quality, int32_t evolution, int32_t promotion,
                                                                 const BoostNumbers& boostMap,
                                                                 const BoostNumbers& gadgetsBoostMap) {
  std::map<ECharacterStat, int32_t> numbers;
  CharacterStats stats = GetCharacterStatsAsCustomFloat(dataProvider, characterId, level, quality, evolution, promotion,
                                                        boostMap, gadgetsBoostMap);
  for (const GrowingStat& one : _growingStats) numbers[one.Stat] = stats[one.Stat].ToInt();
  // Takes the raw number instead of ToInt, which would lose the fraction these stats consist of. A
  // piercing of 0.15 is stored as 1500, while an attack of 120 is stored as 120.
  for (const FixedStat& one : _fixedStats) numbers[one.Stat] = int32_t(stats[one.Stat].Value);
  return numbers;
}

// Adds the base value and both boosts without any growth. A base of 0.1 with boosts of 500 and 250
// gives 0.1 + 0.05 + 0.025 = 0.175.
CustomFloat BattleUtils::GetAdvancedBoostValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                               const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  auto found = std::ranges::find(_fixedStats, statBoostType, &FixedStat::Boost);
  // Attack, defense, health and speed end up here too, as they have a curve and no single base
  // value. The caller gets zero and a log entry, not an exception.
  if (found == std::end(_fixedStats)) {
    Engine::Log::Error("Invalid Boost Type: " + Engine::EnumName(statBoostType));
    return CustomFloat::Zero;
  }
  return characterData.*found->Value + GetBoostAmountByType(statBoostType, boostMap) +
         GetBoostAmountByType(statBoostType, gadgetsBoostMap);
}

// The boost in ten-thousandths, as boosts are sent: the number without its exponent.
int32_t BattleUtils::GetAdvancedBoostIntValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                              const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  return int32_t(GetAdvancedBoostValue(statBoostType, characterData, boostMap, gadgetsBoostMap).Value);
}

// Reads boosts in the form they are sent in, keyed by the number of the type, and scales the one
// it finds: 1500 becomes 0.15. A type without an entry counts as no boost.
CustomFloat BattleUtils::GetBoostAmountByType(EStatBoostType type, const BoostNumbers& boostMap) {
  auto found = boostMap.find(int32_t(type));
  return found == boostMap.end() ? CustomFloat::Zero : CustomFloat(found->second, BoostExpParser);
}

// The same lookup for boosts that are already parsed, so the value is returned unscaled.
CustomFloat BattleUtils::GetBoostAmountByType(EStatBoostType type, const StatBoosts& boostMap) {
  auto found = boostMap.find(type);
  return found == boostMap.end() ? CustomFloat::Zero : found->second;
}

// The type numbers are cast without a range check, so an unknown number stays in the result under
// its own key.
StatBoosts BattleUtils::ParseBoostDictionary(const BoostNumbers& boostMap) {
  StatBoosts boosts;
  for (auto [type, value] : boostMap) boosts[EStatBoostType(type)] += CustomFloat(value, BoostExpParser);
  return boosts;
}

BattleUtils::BoostNumbers BattleUtils::ParseBoostDictionary(const StatBoosts& boostMap) {
  BoostNumbers numbers;
  // Negating the exponent undoes the scaling of the other overload: 0.15 * 10000 gives 1500 again.
  for (auto [type, value] : boostMap) numbers[int32_t(type)] += (value * CustomFloat(1, -BoostExpParser)).ToInt();
  return numbers;
}

// Boosts of the same type add up across gadgets and set bonuses: two gadgets with 0.05 attack each
// and a set bonus of 0.1 give 0.2. A character without gadgets or bonuses gets an empty map.
StatBoosts BattleUtils::GetGadgetsTotalBoostsMap(const BattleValidationCharacter& character) {
  StatBoosts total;
  auto add = [&](const StatBoosts& boosts) {
    for (const auto& [type, boost] : boosts) total[type] += boost;
  };
  for (const BattleGadget& gadget : character.Gadgets) add(gadget.GadgetStatBoosts);
  for (const BattleGadgetSetBonus& bonus : character.GadgetSetBonuses) add(bonus.ActivatedSetStatBoosts);
  return total;
}

// Keeps the order of the set bonuses and does not remove duplicates, so a skill given by two
// bonuses is listed twice.
std::vector<std::string> BattleUtils::GetGadgetsInjectableSkills(const BattleValidationCharacter& character) {
  std::vector<std::string> skills;
  for (const BattleGadgetSetBonus& bonus : character.GadgetSetBonuses) {
    skills.insert(skills.end(), bonus.ActivatedInjectableSkills.begin(), bonus.ActivatedInjectableSkills.end());
  }
  return skills;
}

// Falls back to the identifier when there is no provider, the lookup throws an Engine::Error, or
// the record found has an empty id. This lets BuildBattleTeam work without a data provider.
std::string BattleUtils::GetCharacterName(const std::string& characterIdentifier,
                                          const IVadovDataProvider* dataProvider) {
  if (!dataProvider || !dataProvider->GetCharacterDataProvider()) return characterIdentifier;
  try {
    const CharacterData& data = *dataProvider->GetCharacterDataProvider()->GetCharacterData(characterIdentifier);
    return !data.CharacterId.empty() ? data.CharacterName : characterIdentifier;
  } catch (const Engine::Error&) {  // callers that need more than the name report the failure themselves
    return characterIdentifier;
  }
}

// Calls `get` for each character, and returns the results.
template <class Get>
static auto Collect(const std::vector<BattleValidationCharacter>& characters, Get get) {
  // The decay turns the reference that a pointer to member yields into a plain value type, so the
  // vector owns copies and does not depend on the input team.
  std::vector<std::decay_t<std::invoke_result_t<Get, const BattleValidationCharacter&>>> found;
  found.reserve(characters.size());
  // std::invoke lets the same loop take a pointer to a field, a lambda or a function, the three
  // kinds that BuildBattleTeam passes.
  for (const BattleValidationCharacter& character : characters) found.push_back(std::invoke(get, character));
  return found;
}

// Turns a list of characters into a set of parallel lists, one per property. An empty team is
// logged and gives nullptr, so callers must check the result before using it.
std::unique_ptr<BattleTeam> BattleUtils::BuildBattleTeam(const std::vector<BattleValidationCharacter>& inputTeam,
                                                         const IVadovDataProvider* dataProvider) {
  if (inputTeam.empty()) {
    LogErrorWithBattleLogger("Can't build null/empty team.", nullptr);
    return nullptr;
  }
  using Character = BattleValidationCharacter;
  auto getName = [&](const Character& character) { return GetCharacterName(character.Identifier, dataProvider); };
  auto team = std::make_unique<BattleTeam>();
  // Each Collect goes through inputTeam in order and skips nobody, so index i means the same
  // character in every list. A new list must be filled the same way to keep this true.
  team->CharacterIds = Collect(inputTeam, &Character::Identifier);
  team->CharacterNames = Collect(inputTeam, getName);
  team->Regions = Collect(inputTeam, &Character::RegionIdentifier);
  team->Behaviors = Collect(inputTeam, &Character::Behavior);
  team->Levels = Collect(inputTeam, &Character::Level);
  team->Qualities = Collect(inputTeam, &Character::Quality);
  team->Evolutions = Collect(inputTeam, &Character::Evolution);
  team->PromotionsLevel = Collect(inputTeam, &Character::PromotionLevel);
  team->LostHps = Collect(inputTeam, &Character::LostHp);
  // The power is taken from the input as it is and not recalculated from the stats.
  team->Powers = Collect(inputTeam, &Character::Power);
  team->AlivesList = Collect(inputTeam, &Character::IsAlive);
  team->BoostsMap = Collect(inputTeam, &Character::BoostMap);
  // Stays separate from BoostsMap, as the stat functions also take the two apart. The function is
  // passed by name, so giving it an overload would stop the template from deducing its type.
  team->GadgetsTotalBoostsMap = Collect(inputTeam, GetGadgetsTotalBoostsMap);
  team->GadgetsInjectableSkills = Collect(inputTeam, GetGadgetsInjectableSkills);
  return team;
}

}  // namespace Quib::Battle
