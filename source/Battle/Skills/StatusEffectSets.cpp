#include "source/Battle/Skills/StatusEffectSets.h"

#include <algorithm>
#include <array>

#include "engine/core/Error.h"

namespace Quib::Battle {

using enum EStatusEffectType;
template <size_t... N>
static constexpr auto Join(const std::array<EStatusEffectType, N>&... lists) {
  std::array<EStatusEffectType, (N + ...)> all{};
  auto next = all.begin();
  ((next = std::copy(lists.begin(), lists.end(), next)), ...);
  return all;
}

static constexpr std::array _allPositiveStatusEffects = {Taunt,
                                                         Hidden,
                                                         SureCounter,
                                                         SureCritical,
                                                         SureDodge,
                                                         HealOverTime,
                                                         AttackUp,
                                                         DefenseUp,
                                                         SpeedUp,
                                                         CounterChanceUp,
                                                         CriticalChanceUp,
                                                         DodgeChanceUp,
                                                         PiercingUp,
                                                         CriticalDamageUp,
                                                         CriticalDefenseUp,
                                                         DebuffResistanceUp,
                                                         SureDebuffResistance,
                                                         DebuffAccuracyUp,
                                                         SureDebuffAccuracy,
                                                         HasRevived,
                                                         HealingUp,
                                                         RecoveryUp,
                                                         DamageUp,
                                                         DamageResistanceUp};
static constexpr std::array _allNegativeStatusEffects = {Chilly,
                                                         Frozen,
                                                         Stun,
                                                         DenyCounter,
                                                         DenyCritical,
                                                         DenyDodge,
                                                         Silence,
                                                         DamageOverTime,
                                                         AttackDown,
                                                         DefenseDown,
                                                         SpeedDown,
                                                         CounterChanceDown,
                                                         CriticalChanceDown,
                                                         DodgeChanceDown,
                                                         PiercingDown,
                                                         CriticalDamageDown,
                                                         CriticalDefenseDown,
                                                         DebuffResistanceDown,
                                                         DenyDebuffResistance,
                                                         DebuffAccuracyDown,
                                                         DenyDebuffAccuracy,
                                                         HealingDown,
                                                         RecoveryDown,
                                                         DamageDown,
                                                         DamageResistanceDown};
static constexpr std::array _statUpStatusEffects = {AttackUp, DefenseUp, SpeedUp};
static constexpr std::array _statDownStatusEffects = {AttackDown, DefenseDown, SpeedDown};
static constexpr std::array _specialStatUpStatusEffects = {
    CounterChanceUp, CriticalChanceUp, DodgeChanceUp, HealingUp, RecoveryUp, DamageUp, DamageResistanceUp};
static constexpr std::array _specialStatDownStatusEffects = {CounterChanceDown,   CriticalChanceDown, DodgeChanceDown,
                                                             HealingDown,         RecoveryDown,       DamageDown,
                                                             DamageResistanceDown};
static constexpr std::array _statUpConvertibleStatusEffects = {
    DebuffAccuracyUp, PiercingUp, DebuffResistanceUp, CriticalDamageUp,   CriticalDefenseUp,
    SureCounter,      SureDodge,  SureCritical,       SureDebuffAccuracy, SureDebuffResistance};
static constexpr std::array _statDownConvertibleStatusEffects = {
    DebuffAccuracyDown, PiercingDown, DebuffResistanceDown, CriticalDamageDown, CriticalDefenseDown,
    DenyCounter,        DenyDodge,    DenyCritical,         DenyDebuffAccuracy, DenyDebuffResistance};
static constexpr auto _allStatusEffects = Join(_allPositiveStatusEffects, _allNegativeStatusEffects);
static constexpr auto _convertibleStatusEffects =
    Join(_statUpStatusEffects, _statDownStatusEffects, _specialStatUpStatusEffects, _specialStatDownStatusEffects,
         _statUpConvertibleStatusEffects, _statDownConvertibleStatusEffects);
static constexpr std::pair<EStatusEffectType, EStatusEffectType> _opposites[] = {
    {SureCounter, DenyCounter},
    {SureCritical, DenyCritical},
    {SureDodge, DenyDodge},
    {AttackUp, AttackDown},
    {DefenseUp, DefenseDown},
    {SpeedUp, SpeedDown},
    {CounterChanceUp, CounterChanceDown},
    {CriticalChanceUp, CriticalChanceDown},
    {DodgeChanceUp, DodgeChanceDown},
    {PiercingUp, PiercingDown},
    {CriticalDamageUp, CriticalDamageDown},
    {CriticalDefenseUp, CriticalDefenseDown},
    {DebuffResistanceUp, DebuffResistanceDown},
    {SureDebuffResistance, DenyDebuffResistance},
    {DebuffAccuracyUp, DebuffAccuracyDown},
    {SureDebuffAccuracy, DenyDebuffAccuracy},
    {HealingUp, HealingDown},
    {RecoveryUp, RecoveryDown},
    {DamageUp, DamageDown},
    {DamageResistanceUp, DamageResistanceDown}};

std::span<const EStatusEffectType> GetStatusEffectTypes(EStatusEffectSet statusEffectSet) {
  switch (statusEffectSet) {
    case EStatusEffectSet::AllStatusEffects:
      return _allStatusEffects;
    case EStatusEffectSet::PositiveStatusEffects:
      return _allPositiveStatusEffects;
    case EStatusEffectSet::NegativeStatusEffects:
      return _allNegativeStatusEffects;
    case EStatusEffectSet::ConvertibleStatusEffects:
      return _convertibleStatusEffects;
    case EStatusEffectSet::StatUpStatusEffects:
      return _statUpStatusEffects;
    case EStatusEffectSet::StatDownStatusEffects:
      return _statDownStatusEffects;
    case EStatusEffectSet::SpecialStatUpStatusEffects:
      return _specialStatUpStatusEffects;
    case EStatusEffectSet::SpecialStatDownStatusEffects:
      return _specialStatDownStatusEffects;
  }
  throw Engine::OutOfRangeError("Invalid status effect set.", "statusEffectSet");
}

bool Contains(std::span<const EStatusEffectType> types, EStatusEffectType type) {
  return std::ranges::find(types, type) != types.end();
}

bool Contains(EStatusEffectSet statusEffectSet, EStatusEffectType type) {
  return Contains(GetStatusEffectTypes(statusEffectSet), type);
}

EStatusEffectType GetConvertedType(EStatusEffectType type) {
  for (const auto& [one, other] : _opposites) {
    if (type == one) return other;
    if (type == other) return one;
  }
  return None;
}

}  // namespace Quib::Battle
