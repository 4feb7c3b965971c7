#include "source/Battle/Model/VadovCharacterStats.h"

#include <algorithm>

#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/DataImport/Providers.h"

namespace Quib::Battle {

void StatBonuses::Add(EChangeStatMethod method, CustomFloat value) {
  switch (method) {
    case EChangeStatMethod::Flat:
      _flatBonus += value;
      break;
    case EChangeStatMethod::BaseMultiplier:
      _baseFactor += value;
      break;
    case EChangeStatMethod::TotalMultiplier:
      _totalFactor += value;
      break;
    default:
      break;
  }
}

static int32_t GetHealthBound(int32_t initialHealth, CustomFloat share) {
  return BattleMath::Max(1, (CustomFloat(initialHealth) * share).ToInt(true));
}
static CustomFloat GetMaximum(CustomFloat maximum, CustomFloat unbounded) {  // 0 stands for "no bound"
  return maximum == CustomFloat::Zero ? unbounded : maximum;
}

HealthStat::HealthStat(int32_t initialHealth, const IGlobalVadovDataProvider& data, EGlobalVadovVariable minPercentage,
                       EGlobalVadovVariable maxPercentage, int32_t lostHp, bool isAlive)
    : HealthStat(initialHealth, GetHealthBound(initialHealth, data[minPercentage]),
                 GetHealthBound(initialHealth, GetMaximum(data[maxPercentage], CustomFloat(100000))), lostHp, isAlive) {
}

HealthStat::HealthStat(int32_t initialHealth, int32_t minBaseHealth, int32_t maxBaseHealth, int32_t lostHp,
                       bool isAlive)
    : _minBaseHealth(minBaseHealth),
      _maxBaseHealth(maxBaseHealth),
      _startAlive(isAlive),
      _startLostHp(lostHp),
      _initialHealth(initialHealth),
      _baseValue(initialHealth),
      _startingHealth(initialHealth),
      _currentValue(0) {
  SetCurrentValue(isAlive ? initialHealth : 0);
}

void HealthStat::SetCurrentValue(int64_t value) {
  _currentValue = int32_t(std::min<int64_t>(value, _baseValue));
  _currentPercent = CustomFloat(_currentValue) / CustomFloat(_baseValue);
}

void HealthStat::AddBonus(EChangeStatMethod method, CustomFloat value) {
  _bonuses.Add(method, value);
  ConsolidateBuffs();
}

void HealthStat::ConsolidateBuffs() {
  int32_t maximum = _bonuses.Apply(_initialHealth * _bonuses.BaseFactor()).ToInt();
  maximum = BattleMath::Clamp(maximum, _minBaseHealth, _maxBaseHealth);
  int64_t rise = std::max<int64_t>(int64_t(maximum) - _baseValue, 0);
  _baseValue = maximum;
  SetCurrentValue(_currentValue + rise);
}

void HealthStat::ModifyCurrentHealth(int64_t variation) {
  SetCurrentValue(std::max<int64_t>(_currentValue + variation, 0));
}

void HealthStat::ApplyLostHpDamage() {
  if (!_startAlive || _currentValue < 1) return;
  SetCurrentValue(std::max<int64_t>(int64_t(_currentValue) - _startLostHp, 1));
  _startingHealth = _currentValue;
}

FloatRangeStat::FloatRangeStat(CustomFloat initialValue, CustomFloat minValue, CustomFloat maxValue)
    : _minValue(minValue), _maxValue(maxValue), _baseValue(BattleMath::Clamp(initialValue, minValue, maxValue)) {
  CacheCurrentValue();
}

static CustomFloat GetBound(CustomFloat bound, CustomFloat initialValue, bool isShare) {
  return isShare ? BattleMath::Max(CustomFloat::One, bound * initialValue) : bound;
}

FloatRangeStat::FloatRangeStat(CustomFloat initialValue, const IGlobalVadovDataProvider& data,
                               EGlobalVadovVariable minPercentage, EGlobalVadovVariable maxPercentage,
                               bool minMaxBasedOnInitialValue)
    : FloatRangeStat(
          initialValue, GetBound(data[minPercentage], initialValue, minMaxBasedOnInitialValue),
          GetBound(GetMaximum(data[maxPercentage], CustomFloat::MaxValue), initialValue, minMaxBasedOnInitialValue)) {}

void FloatRangeStat::AddBonus(EChangeStatMethod method, CustomFloat value) {
  _bonuses.Add(method, value);
  CacheCurrentValue();
}

void FloatRangeStat::CacheCurrentValue() {
  _currentValue = BattleMath::Clamp(_bonuses.Apply(_baseValue * _bonuses.BaseFactor()), _minValue, _maxValue);
}

PercentStat::PercentStat(CustomFloat initialValue, const IGlobalVadovDataProvider& data,
                         EGlobalVadovVariable minPercentage, EGlobalVadovVariable maxPercentage)
    : FloatRangeStat(
          initialValue, BattleMath::Clamp(data[minPercentage], CustomFloat::Zero, CustomFloat::One),
          BattleMath::Clamp(GetMaximum(data[maxPercentage], CustomFloat::One), CustomFloat::Zero, CustomFloat::One)) {}

VadovCharacterStats::VadovCharacterStats(HealthStat healthStat, FloatRangeStat attackStat, FloatRangeStat defenseStat,
                                         FloatRangeStat speedStat, FloatRangeStat piercingStat,
                                         FloatRangeStat criticalDamageStat, FloatRangeStat criticalDefense,
                                         FloatRangeStat debuffResistance, FloatRangeStat debuffAccuracy,
                                         PercentStat criticalStat, PercentStat counterStat, PercentStat dodgeStat,
                                         PercentStat lifestealStat, PercentStat ignoreDefenseStat,
                                         PercentStat ignoreDodgeStat, FloatRangeStat outgoingHealEfficiency,
                                         FloatRangeStat incomingHealEfficiency, FloatRangeStat outgoingDamageMultiplier,
                                         FloatRangeStat incomingDamageMultiplier, PercentStat ignoreCounterStat)
    : Health(healthStat),
      Attack(attackStat),
      Defense(defenseStat),
      Speed(speedStat),
      Piercing(piercingStat),
      CriticalChance(criticalStat),
      CounterChance(counterStat),
      DodgeChance(dodgeStat),
      CriticalDefense(criticalDefense),
      LifestealPercent(lifestealStat),
      IgnoreDefense(ignoreDefenseStat),
      IgnoreDodge(ignoreDodgeStat),
      IgnoreCounter(ignoreCounterStat),
      CriticalDamage(criticalDamageStat),
      DebuffResistance(debuffResistance),
      DebuffAccuracy(debuffAccuracy),
      OutgoingHealEfficiency(outgoingHealEfficiency),
      IncomingHealEfficiency(incomingHealEfficiency),
      OutgoingDamageMultiplier(outgoingDamageMultiplier),
      IncomingDamageMultiplier(incomingDamageMultiplier) {}

static FloatRangeStat MainStat(int32_t value) {
  return FloatRangeStat(CustomFloat(value), CustomFloat::One, CustomFloat(value) * 10000);
}
static FloatRangeStat OpenStat(int32_t value) {
  return FloatRangeStat(CustomFloat(value), CustomFloat::Zero, CustomFloat::MaxValue);
}
static PercentStat Percent(int32_t value) { return PercentStat(CustomFloat(value)); }

VadovCharacterStats::VadovCharacterStats(int32_t baseHealth, int32_t baseAttack, int32_t baseDefense, int32_t baseSpeed,
                                         int32_t basePiercing, int32_t baseCritical, int32_t baseCounter,
                                         int32_t baseDodge, int32_t baseLifesteal, int32_t baseIgnoreDefense,
                                         int32_t baseIgnoreDodge, int32_t baseCriticalDefense,
                                         int32_t baseCriticalDamage, int32_t baseDebuffResistance,
                                         int32_t baseDebuffAccuracy, int32_t baseOutgoingHealEfficiency,
                                         int32_t baseIncomingHealEfficiency, int32_t baseOutgoingDamageMultiplier,
                                         int32_t baseIncomingDamageMultiplier, int32_t baseIgnoreCounter)
    : VadovCharacterStats(
          HealthStat(baseHealth, 1, int32_t(std::min<int64_t>(int64_t(baseHealth) * 10000, INT32_MAX)), 0, true),
          MainStat(baseAttack), MainStat(baseDefense), MainStat(baseSpeed), OpenStat(basePiercing),
          OpenStat(baseCriticalDamage), OpenStat(baseCriticalDefense), OpenStat(baseDebuffResistance),
          OpenStat(baseDebuffAccuracy), Percent(baseCritical), Percent(baseCounter), Percent(baseDodge),
          Percent(baseLifesteal), Percent(baseIgnoreDefense), Percent(baseIgnoreDodge),
          Percent(baseOutgoingHealEfficiency), Percent(baseIncomingHealEfficiency),
          Percent(baseOutgoingDamageMultiplier), Percent(baseIncomingDamageMultiplier), Percent(baseIgnoreCounter)) {}

FloatRangeStat* VadovCharacterStats::FindRange(ECharacterStat stat) {
  switch (stat) {
    case ECharacterStat::Attack:
      return &Attack;
    case ECharacterStat::Defense:
      return &Defense;
    case ECharacterStat::Speed:
      return &Speed;
    case ECharacterStat::CounterChance:
      return &CounterChance;
    case ECharacterStat::CriticalChance:
      return &CriticalChance;
    case ECharacterStat::DodgeChance:
      return &DodgeChance;
    case ECharacterStat::Lifesteal:
      return &LifestealPercent;
    case ECharacterStat::IgnoreDefense:
      return &IgnoreDefense;
    case ECharacterStat::IgnoreDodge:
      return &IgnoreDodge;
    case ECharacterStat::Piercing:
      return &Piercing;
    case ECharacterStat::CriticalDefense:
      return &CriticalDefense;
    case ECharacterStat::CriticalDamage:
      return &CriticalDamage;
    case ECharacterStat::DebuffResistance:
      return &DebuffResistance;
    case ECharacterStat::DebuffAccuracy:
      return &DebuffAccuracy;
    case ECharacterStat::OutgoingHealEfficiency:
      return &OutgoingHealEfficiency;
    case ECharacterStat::IncomingHealEfficiency:
      return &IncomingHealEfficiency;
    case ECharacterStat::IgnoreCounter:
      return &IgnoreCounter;
    case ECharacterStat::OutgoingDamageMultiplier:
      return &OutgoingDamageMultiplier;
    case ECharacterStat::IncomingDamageMultiplier:
      return &IncomingDamageMultiplier;
    default:
      return nullptr;
  }
}

}  // namespace Quib::Battle
