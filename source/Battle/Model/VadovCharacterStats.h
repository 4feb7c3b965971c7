#pragma once

#include <cstdint>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

struct IGlobalVadovDataProvider;

// The sum of what effects have added to a stat. The current value is always recalculated from the base and these sums,
// so a bonus that is removed leaves no trace.
class StatBonuses {
 public:
  CustomFloat Apply(CustomFloat scaledBase) const {  // the base is scaled already
    return (scaledBase + _flatBonus) * _totalFactor;
  }
  CustomFloat BaseFactor() const { return _baseFactor; }
  void Add(EChangeStatMethod method, CustomFloat value);

 private:
  CustomFloat _flatBonus;
  CustomFloat _totalFactor = CustomFloat::One, _baseFactor = CustomFloat::One;
};

class HealthStat {
 public:
  // The two variables limit the maximum health that bonuses can reach, as shares of the initial health.
  HealthStat(int32_t initialHealth, const IGlobalVadovDataProvider& data, EGlobalVadovVariable minPercentage,
             EGlobalVadovVariable maxPercentage, int32_t lostHp, bool isAlive);
  HealthStat(int32_t initialHealth, int32_t minBaseHealth, int32_t maxBaseHealth, int32_t lostHp, bool isAlive);

  int32_t InitialHealth() const { return _initialHealth; }    // before bonuses
  int32_t BaseValue() const { return _baseValue; }            // the maximum
  int32_t StartingHealth() const { return _startingHealth; }  // at the start of the battle
  int32_t CurrentValue() const { return _currentValue; }
  bool IsAlive() const { return _startAlive; }  // entered the battle alive
  CustomFloat CurrentPercent() const { return _currentPercent; }

  void AddBonus(EChangeStatMethod method, CustomFloat value);  // if the maximum rises, the health rises with it
  void AddFlatBonus(CustomFloat flatValue) { AddBonus(EChangeStatMethod::Flat, flatValue); }
  void AddBaseMultiplierBonus(CustomFloat multiplier) { AddBonus(EChangeStatMethod::BaseMultiplier, multiplier); }
  void AddTotalMultiplierBonus(CustomFloat multiplier) { AddBonus(EChangeStatMethod::TotalMultiplier, multiplier); }
  void ModifyCurrentHealth(int64_t variation);  // also revives a knocked-out fighter
  void ApplyLostHpDamage();

 private:
  void ConsolidateBuffs();
  void SetCurrentValue(int64_t value);  // up to the maximum

  int32_t _minBaseHealth, _maxBaseHealth;
  bool _startAlive;
  int32_t _startLostHp;
  int32_t _initialHealth, _baseValue, _startingHealth, _currentValue;
  CustomFloat _currentPercent;  // read far more often than it changes
  StatBonuses _bonuses;
};

// A decimal between two bounds.
class FloatRangeStat {
 public:
  FloatRangeStat(CustomFloat initialValue, CustomFloat minValue, CustomFloat maxValue);
  FloatRangeStat(CustomFloat initialValue, const IGlobalVadovDataProvider& data, EGlobalVadovVariable minPercentage,
                 EGlobalVadovVariable maxPercentage, bool minMaxBasedOnInitialValue);

  CustomFloat BaseValue() const { return _baseValue; }
  CustomFloat CurrentValue() const { return _currentValue; }

  void AddBonus(EChangeStatMethod method, CustomFloat value);
  void AddFlatBonus(CustomFloat flatValue) { AddBonus(EChangeStatMethod::Flat, flatValue); }
  void AddBaseMultiplierBonus(CustomFloat multiplier) { AddBonus(EChangeStatMethod::BaseMultiplier, multiplier); }
  void AddTotalMultiplierBonus(CustomFloat multiplier) { AddBonus(EChangeStatMethod::TotalMultiplier, multiplier); }

 private:
  void CacheCurrentValue();

  CustomFloat _minValue, _maxValue;
  CustomFloat _baseValue, _currentValue;
  StatBonuses _bonuses;
};

// A chance or share: its bounds lie within 0 and 1.
class PercentStat : public FloatRangeStat {
 public:
  explicit PercentStat(CustomFloat initialValue) : FloatRangeStat(initialValue, CustomFloat::Zero, CustomFloat::One) {}
  PercentStat(CustomFloat initialValue, const IGlobalVadovDataProvider& data, EGlobalVadovVariable minPercentage,
              EGlobalVadovVariable maxPercentage);
};

// All stats of a fighter.
class VadovCharacterStats {
 public:
  HealthStat Health;
  FloatRangeStat Attack, Defense, Speed, Piercing;
  PercentStat CriticalChance, CounterChance, DodgeChance;
  FloatRangeStat CriticalDefense;
  PercentStat LifestealPercent, IgnoreDefense, IgnoreDodge, IgnoreCounter;
  FloatRangeStat CriticalDamage, DebuffResistance, DebuffAccuracy;
  FloatRangeStat OutgoingHealEfficiency, IncomingHealEfficiency;
  FloatRangeStat OutgoingDamageMultiplier, IncomingDamageMultiplier;

  VadovCharacterStats(HealthStat healthStat, FloatRangeStat attackStat, FloatRangeStat defenseStat,
                      FloatRangeStat speedStat, FloatRangeStat piercingStat, FloatRangeStat criticalDamageStat,
                      FloatRangeStat criticalDefense, FloatRangeStat debuffResistance, FloatRangeStat debuffAccuracy,
                      PercentStat criticalStat, PercentStat counterStat, PercentStat dodgeStat,
                      PercentStat lifestealStat, PercentStat ignoreDefenseStat, PercentStat ignoreDodgeStat,
                      FloatRangeStat outgoingHealEfficiency, FloatRangeStat incomingHealEfficiency,
                      FloatRangeStat outgoingDamageMultiplier, FloatRangeStat incomingDamageMultiplier,
                      PercentStat ignoreCounterStat);
  VadovCharacterStats(int32_t baseHealth, int32_t baseAttack, int32_t baseDefense, int32_t baseSpeed,
                      int32_t basePiercing, int32_t baseCritical, int32_t baseCounter, int32_t baseDodge,
                      int32_t baseLifesteal, int32_t baseIgnoreDefense, int32_t baseIgnoreDodge,
                      int32_t baseCriticalDefense, int32_t baseCriticalDamage, int32_t baseDebuffResistance,
                      int32_t baseDebuffAccuracy, int32_t baseOutgoingHealEfficiency,
                      int32_t baseIncomingHealEfficiency, int32_t baseOutgoingDamageMultiplier,
                      int32_t baseIncomingDamageMultiplier, int32_t baseIgnoreCounter);

  FloatRangeStat* FindRange(ECharacterStat stat);  // null for the health and for no stat

  // 1 - 1 / (1 + x): the scale that damage uses for piercing and the critical stats.
  static CustomFloat GetLogarithmicScaleValue(CustomFloat stat) { return 1 - 1 / (1 + stat); }
};

}  // namespace Quib::Battle
