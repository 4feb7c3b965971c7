#pragma once

#include <string>

namespace Quib {

class CharacterAttributeData;

// The core stats of a character as texts.
struct CharacterStatValuesModel {
  std::string Power, Attack, Defense, Health, Speed;

  // splitBoostValues: what boosts add stands beside it in green.
  void UpdateValues(const CharacterAttributeData& character, bool splitBoostValues);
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
