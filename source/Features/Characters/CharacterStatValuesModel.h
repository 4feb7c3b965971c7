#pragma once

#include <string>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"

namespace Quib {

class CharacterAttributeData;

// The core stats of a character as texts.
struct CharacterStatValuesModel {
  std::string Power, Attack, Defense, Health, Speed;

  // With `splitBoostValues`, the bonuses of boosts are written separately, in green.
  void UpdateValues(const CharacterAttributeData& character, bool splitBoostValues);
};

// Shows the gain of an upgrade, on a screen with Attack, NextAttack, AttackUp and so on. Only stats that change get an
// arrow.
template <class Screen>
void ShowStatGain(Screen& screen, const CharacterStatValuesModel& now, const CharacterStatValuesModel& then) {
  const auto show = [](auto& value, auto& next, auto& isUp, const std::string& has, const std::string& gets) {
    value = has;
    next = gets;
    isUp = has != gets;
  };
  show(screen.Attack, screen.NextAttack, screen.AttackUp, now.Attack, then.Attack);
  show(screen.Defense, screen.NextDefense, screen.DefenseUp, now.Defense, then.Defense);
  show(screen.Health, screen.NextHealth, screen.HealthUp, now.Health, then.Health);
  show(screen.Speed, screen.NextSpeed, screen.SpeedUp, now.Speed, then.Speed);
}

// The bonuses of boosts to a character's stats, in whole numbers. They are rounded up, so that even a small boost
// shows.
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
