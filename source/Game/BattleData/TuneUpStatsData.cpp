/*
 * Turns a stored tune-up, whose bonuses are texts, into TuneUpStatsData with numbers for
 * calculation. Each text goes through the AttributeBonus constructor, which parses it as the
 * multiplier and leaves the flat value at its default.
 */
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

using Battle::CustomFloat;

DESCRIBE(SerializableTuneupStatsData, void, Name, Group, Icon, Attack, Defense, Health, Speed, Piercing, CriticalDamage,
         CriticalDefense, DebuffResistance, DebuffAccuracy);
DESCRIBE(TuneUpStatsAsset, Engine::DataAsset, TuneUpStatsData);

const TuneUpStatsData::AttributeBonus TuneUpStatsData::AttributeBonus::Zero;

TuneUpStatsData::AttributeBonus::AttributeBonus(const std::string& multiplierStringValue) {
  // An empty text isn't passed to the parser; the bonus keeps its default values.
  if (!multiplierStringValue.empty()) MultiplierValue = CustomFloat::Parse(multiplierStringValue);
}

// Takes multipliers for attack, defense and health only. Their flat parts are zero, and the other
// six bonuses keep their defaults.
TuneUpStatsData::TuneUpStatsData(std::string name, std::string group, std::string icon, float attack, float defense,
                                 float health)
    : Name(std::move(name)),
      Group(std::move(group)),
      Icon(std::move(icon)),
      AttackBonus(CustomFloat(attack), CustomFloat::Zero),
      DefenseBonus(CustomFloat(defense), CustomFloat::Zero),
      HealthBonus(CustomFloat(health), CustomFloat::Zero) {}

// The first text that can't be parsed throws, so no partly filled object comes into being.
TuneUpStatsData::TuneUpStatsData(const SerializableTuneupStatsData& serializable)
    : Name(serializable.Name),
      Group(serializable.Group),
      Icon(serializable.Icon),
      AttackBonus(serializable.Attack),
      DefenseBonus(serializable.Defense),
      HealthBonus(serializable.Health),
      SpeedBonus(serializable.Speed),
      PiercingBonus(serializable.Piercing),
      CriticalDamageBonus(serializable.CriticalDamage),
      CriticalDefenseBonus(serializable.CriticalDefense),
      DebuffResistanceBonus(serializable.DebuffResistance),
      DebuffAccuracyBonus(serializable.DebuffAccuracy) {}

}  // namespace Quib
