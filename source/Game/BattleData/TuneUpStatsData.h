#pragma once

#include <string>

#include "engine/assets/DataAsset.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

// The format of the data asset: each bonus is a text "cf(15,-1)", or empty.
struct SerializableTuneupStatsData {
  std::string Name, Group, Icon;
  std::string Attack, Defense, Health, Speed, Piercing, CriticalDamage, CriticalDefense, DebuffResistance,
      DebuffAccuracy;
  RECORD(SerializableTuneupStatsData)
};

// The asset "tuneup_stats_<id>".
struct TuneUpStatsAsset : Engine::DataAsset {
  SerializableTuneupStatsData TuneUpStatsData;
  DESCRIBED(TuneUpStatsAsset)
};

// What an evolution adds to the numbers of its character.
struct TuneUpStatsData {
  struct AttributeBonus {
    static const AttributeBonus Zero;
    Battle::CustomFloat MultiplierValue, FlatValue;

    AttributeBonus() = default;
    AttributeBonus(Battle::CustomFloat multiplierValue, Battle::CustomFloat flatValue)
        : MultiplierValue(multiplierValue), FlatValue(flatValue) {}
    explicit AttributeBonus(const std::string& multiplierStringValue);  // throws FormatError; empty: none
    bool operator==(const AttributeBonus&) const = default;
  };

  std::string Name, Group, Icon;
  AttributeBonus AttackBonus, DefenseBonus, HealthBonus, SpeedBonus;
  AttributeBonus PiercingBonus, CriticalDamageBonus, CriticalDefenseBonus, DebuffResistanceBonus, DebuffAccuracyBonus;

  TuneUpStatsData() = default;
  TuneUpStatsData(std::string name, std::string group, std::string icon, float attack, float defense, float health);
  explicit TuneUpStatsData(const SerializableTuneupStatsData& serializable);  // throws FormatError
};

}  // namespace Quib
