#include "source/Battle/Model/VadovCharacterResistances.h"

namespace Quib::Battle {

template <class Entries, class T>
static auto* Find(Entries& entries, T type) {
  for (auto& entry : entries) {
    if (entry.Type == type) return &entry.Resistance;
  }
  return static_cast<decltype(&entries[0].Resistance)>(nullptr);
}

template <class Entries, class T>
static PercentStat& FindOrAdd(Entries& entries, T type) {
  if (PercentStat* known = Find(entries, type)) return *known;
  entries.push_back({type, PercentStat(CustomFloat::Zero)});
  return entries.back().Resistance;
}

PercentStat& VadovCharacterResistances::operator[](EStatusEffectType statusEffectType) {
  return FindOrAdd(_statusEffectResistances, statusEffectType);
}

PercentStat& VadovCharacterResistances::operator[](EVadovEffectResist resistanceType) {
  return FindOrAdd(_vadovEffectResistances, resistanceType);
}

CustomFloat VadovCharacterResistances::Value(EStatusEffectType statusEffectType) const {
  const PercentStat* known = Find(_statusEffectResistances, statusEffectType);
  return known ? known->CurrentValue() : CustomFloat::Zero;
}

CustomFloat VadovCharacterResistances::Value(EVadovEffectResist resistanceType) const {
  const PercentStat* known = Find(_vadovEffectResistances, resistanceType);
  return known ? known->CurrentValue() : CustomFloat::Zero;
}

}  // namespace Quib::Battle
