#pragma once

#include <string>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib {

class CharacterAttributeData;

// The core stats of a character as texts.
struct CharacterStatValuesModel {
  std::string Power, Attack, Defense, Health, Speed;

  // splitBoostValues: what boosts add stands beside it in green.
  void UpdateValues(const CharacterAttributeData& character, bool splitBoostValues);
};

// What boosts add to a character, as whole numbers: rounded up, so that no boost seems to do nothing.
struct CharacterStatGain {
  static int32_t OfCoreStat(const CharacterAttributeData& character, Battle::EStatBoostType stat,
                            Battle::CustomFloat boost);
  static int32_t PercentOfPower(int32_t boostedPower, int32_t basePower);
};

// All stats of a character as texts, and what stat boosts and gadgets add to each: "-" for nothing.
struct AdvancedCharacterStatValuesModel : CharacterStatValuesModel {
  std::string Piercing, CriticalDamage, CriticalDefense, DebuffResistance, DebuffAccuracy;

  std::string StatsBoostPower, AttackBoost, DefenseBoost, HealthBoost, SpeedBoost;
  std::string PiercingBoost, CriticalDamageBoost, CriticalDefenseBoost, DebuffResistanceBoost, DebuffAccuracyBoost;

  std::string GadgetsBoostPower, AttackGadgetsTotalBoost, DefenseGadgetsTotalBoost, HealthGadgetsTotalBoost,
      SpeedGadgetsTotalBoost;
  std::string PiercingGadgetsTotalBoost, CriticalDamageGadgetsTotalBoost, CriticalDefenseGadgetsTotalBoost,
      DebuffResistanceGadgetsTotalBoost, DebuffAccuracyGadgetsTotalBoost;

  void UpdateValues(const CharacterAttributeData& character);
};

}  // namespace Quib
