#include "source/Battle/DataImport/ValuePhrases.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

ECharacterStat ParseStat(std::string_view content) { Engine::NotBuilt("ParseStat"); }
ESkillType ParseSkillType(std::string_view content) { Engine::NotBuilt("ParseSkillType"); }
Interval<int32_t> ParseInterval(std::string_view parameter) { Engine::NotBuilt("ParseInterval"); }
EffectDuration ParseDuration(std::string_view conditionContent, std::string_view durationContent,
                             EDurationTickEvent defaultTickEvent) {
  Engine::NotBuilt("ParseDuration");
}
CustomFloat ParsePercent(std::string_view percentContent, CustomFloat defaultValue) {
  Engine::NotBuilt("ParsePercent");
}
std::vector<EStatusEffectType> ParseStatusEffectTypes(std::string_view statusEffectTypeList, bool throwErrors) {
  Engine::NotBuilt("ParseStatusEffectTypes");
}
std::vector<EVadovEffectResist> ParseEffectResistances(std::string_view effectResistanceList, bool throwErrors) {
  Engine::NotBuilt("ParseEffectResistances");
}
bool IsEmptyValue(std::string_view text) { Engine::NotBuilt("IsEmptyValue"); }

}  // namespace Quib::Battle
