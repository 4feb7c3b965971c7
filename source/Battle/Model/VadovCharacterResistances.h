#pragma once

#include <vector>

#include "source/Battle/Model/VadovCharacterStats.h"

namespace Quib::Battle {

// How well a fighter resists each status effect and each kind of effect, from 0 to 1.
class VadovCharacterResistances {
 public:
  // The current entry, which is created on first access. Effects add their bonuses to it. Don't store the reference.
  PercentStat& operator[](EStatusEffectType statusEffectType);
  PercentStat& operator[](EVadovEffectResist resistanceType);
  CustomFloat Value(EStatusEffectType statusEffectType) const;
  CustomFloat Value(EVadovEffectResist resistanceType) const;

 private:
  template <class T>
  struct Entry {
    T Type;
    PercentStat Resistance;
  };
  std::vector<Entry<EStatusEffectType>> _statusEffectResistances;
  std::vector<Entry<EVadovEffectResist>> _vadovEffectResistances;
};

}  // namespace Quib::Battle
