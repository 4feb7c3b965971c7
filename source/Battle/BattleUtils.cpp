#include "source/Battle/BattleUtils.h"

#include "engine/core/Error.h"
#include "source/Battle/DataImport/CharacterData.h"

namespace Quib::Battle {

const std::array<EStatBoostType, 9> BattleUtils::AllStatBoostTypes = {
    EStatBoostType::Attack,          EStatBoostType::Defense,          EStatBoostType::Health,
    EStatBoostType::Speed,           EStatBoostType::Piercing,         EStatBoostType::CriticalDamage,
    EStatBoostType::CriticalDefense, EStatBoostType::DebuffResistance, EStatBoostType::DebuffAccuracy};

CustomFloat BattleUtils::CalculateCharacterPowerAsCustomFloat(CustomFloat attack, CustomFloat defense,
                                                              CustomFloat health, CustomFloat speed,
                                                              CustomFloat piercing, CustomFloat criticalDamage,
                                                              CustomFloat criticalDefense, CustomFloat debuffResistance,
                                                              CustomFloat debuffAccuracy, int32_t currentEvo) {
  Engine::NotBuilt("BattleUtils::CalculateCharacterPowerAsCustomFloat");
}
int32_t BattleUtils::CalculateCharacterPower(CustomFloat attack, CustomFloat defense, CustomFloat health,
                                             CustomFloat speed, CustomFloat piercing, CustomFloat criticalDamage,
                                             CustomFloat criticalDefense, CustomFloat debuffResistance,
                                             CustomFloat debuffAccuracy, int32_t currentEvo) {
  Engine::NotBuilt("BattleUtils::CalculateCharacterPower");
}
int32_t BattleUtils::CalculateCharacterPower(const CharacterStats& stats, int32_t evolution) {
  Engine::NotBuilt("BattleUtils::CalculateCharacterPower");
}
int32_t BattleUtils::CalculateCharacterPower(const IVadovDataProvider& dataProvider, const std::string& characterId,
                                             int32_t level, int32_t quality, int32_t evolution, int32_t promotion,
                                             const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  Engine::NotBuilt("BattleUtils::CalculateCharacterPower");
}
int32_t BattleUtils::ClientCalculateCharacterPower(int32_t attack, int32_t defense, int32_t health, int32_t speed,
                                                   CustomFloat piercing, CustomFloat criticalDamage,
                                                   CustomFloat criticalDefense, CustomFloat debuffResistance,
                                                   CustomFloat debuffAccuracy, int32_t currentEvo) {
  Engine::NotBuilt("BattleUtils::ClientCalculateCharacterPower");
}
BattleUtils::CharacterStats BattleUtils::GetCharacterStatsAsCustomFloat(const IVadovDataProvider& dataProvider,
                                                                        const std::string& characterId, int32_t level,
                                                                        int32_t quality, int32_t evolution,
                                                                        int32_t promotion, const BoostNumbers& boostMap,
                                                                        const BoostNumbers& gadgetsBoostMap) {
  Engine::NotBuilt("BattleUtils::GetCharacterStatsAsCustomFloat");
}
std::map<ECharacterStat, int32_t> BattleUtils::GetCharacterStats(const IVadovDataProvider& dataProvider,
                                                                 const std::string& characterId, int32_t level,
                                                                 int32_t quality, int32_t evolution, int32_t promotion,
                                                                 const BoostNumbers& boostMap,
                                                                 const BoostNumbers& gadgetsBoostMap) {
  Engine::NotBuilt("BattleUtils::GetCharacterStats");
}
CustomFloat BattleUtils::GetAdvancedBoostValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                               const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  Engine::NotBuilt("BattleUtils::GetAdvancedBoostValue");
}
int32_t BattleUtils::GetAdvancedBoostIntValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                              const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap) {
  Engine::NotBuilt("BattleUtils::GetAdvancedBoostIntValue");
}
CustomFloat BattleUtils::GetBoostAmountByType(EStatBoostType type, const BoostNumbers& boostMap) {
  auto found = boostMap.find(int32_t(type));
  return found == boostMap.end() ? CustomFloat::Zero : CustomFloat(found->second, BoostExpParser);
}
CustomFloat BattleUtils::GetBoostAmountByType(EStatBoostType type, const StatBoosts& boostMap) {
  auto found = boostMap.find(type);
  return found == boostMap.end() ? CustomFloat::Zero : found->second;
}
StatBoosts BattleUtils::ParseBoostDictionary(const BoostNumbers& boostMap) {
  StatBoosts boosts;
  for (auto [type, value] : boostMap) boosts[EStatBoostType(type)] += CustomFloat(value, BoostExpParser);
  return boosts;
}
BattleUtils::BoostNumbers BattleUtils::ParseBoostDictionary(const StatBoosts& boostMap) {
  BoostNumbers numbers;
  for (auto [type, value] : boostMap) numbers[int32_t(type)] += (value * CustomFloat(1, -BoostExpParser)).ToInt();
  return numbers;
}
StatBoosts BattleUtils::GetGadgetsTotalBoostsMap(const BattleValidationCharacter& character) {
  Engine::NotBuilt("BattleUtils::GetGadgetsTotalBoostsMap");
}
std::vector<std::string> BattleUtils::GetGadgetsInjectableSkills(const BattleValidationCharacter& character) {
  Engine::NotBuilt("BattleUtils::GetGadgetsInjectableSkills");
}
std::string BattleUtils::GetCharacterName(const std::string& characterIdentifier,
                                          const IVadovDataProvider* dataProvider) {
  Engine::NotBuilt("BattleUtils::GetCharacterName");
}
std::unique_ptr<BattleTeam> BattleUtils::BuildBattleTeam(const std::vector<BattleValidationCharacter>& inputTeam,
                                                         const IVadovDataProvider* dataProvider) {
  Engine::NotBuilt("BattleUtils::BuildBattleTeam");
}

}  // namespace Quib::Battle
