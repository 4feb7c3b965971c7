#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The texts that players read about characters, skills, stats and lasting effects.
namespace Quib {

namespace Battle {
enum class ECharacterStat : int32_t;
enum class ESkillType : int32_t;
enum class EStatusEffectType : int32_t;
enum class EVadovEffectResist : int32_t;
class VadovCharacterStats;
}  // namespace Battle

// The values of a character that the description of a skill may contain.
struct LocalizationCharacterAttributes {
  int32_t Attack = 1, Defense = 1, Health = 1, Speed = 1, CriticalChance = 1;

  LocalizationCharacterAttributes() = default;  // no particular character
  LocalizationCharacterAttributes(const Battle::VadovCharacterStats& stats);
};

std::string GetLocalizedCharacterName(const std::string& characterName);

std::string GetSkillName(std::string_view skill, std::string_view skillVersion = "");
// Describes the skill with the values of its owner, if it has one.
std::string GetSkillDescription(std::string_view skill, std::string_view skillVersion = "",
                                const LocalizationCharacterAttributes& owner = {});
std::string GetSkillTypeDescription(Battle::ESkillType type, bool isBasicAttack = false);
std::string GetSynergySkillTitle(Battle::ESkillType type, std::string_view skill, std::string_view skillVersion);

std::string GetStatName(Battle::ECharacterStat stat);
std::string GetStatDescription(const std::string& statName);

std::string GetLocalizedStatusEffectName(Battle::EStatusEffectType type);
std::string GetLocalizedStatusEffectDescription(Battle::EStatusEffectType type, int32_t buffCount);
std::string GetGrantResistTypeName(Battle::EVadovEffectResist resist);
std::string GetGrantResistTypeName(Battle::EStatusEffectType type);
std::string GetResistEffectDescription(Battle::EVadovEffectResist resist);
std::string GetResistEffectDescription(Battle::EStatusEffectType type);
std::string GetAccuracyEffectDescription(Battle::EStatusEffectType type);

}  // namespace Quib
