#pragma once

#include "engine/core/Object.h"
#include "source/Battle/BattleInstanceData.h"

namespace Quib {

struct LocalizationCharacterAttributes;

// A character's strength, to be shown, compared and added up. Derived classes override the virtual operations; all
// others are calculated from these.
class CharacterAttributeData : public Engine::Object {
 public:
  using Stat = Battle::EStatBoostType;
  using CustomFloat = Battle::CustomFloat;
  static const CharacterAttributeData& Default();  // the weakest possible character

  CharacterAttributeData() = default;
  CharacterAttributeData(int32_t attack, int32_t defense, int32_t health, int32_t speed, int32_t criticalChance,
                         int32_t evolution);

  // ---- By stat. Boosts are shares: 0.15 adds 15%

  // Attack, defence, health and speed grow with the character; the five other stats consist of boosts only.
  virtual int32_t CoreStat(Stat stat, CustomFloat boost, CustomFloat gadgetBoost) const;
  virtual CustomFloat StatBoost(Stat stat) const { return _statBoosts.at(size_t(stat)); }  // bought by the player
  virtual CustomFloat GadgetTotalBoost(Stat stat) const { return _gadgetTotalBoosts.at(size_t(stat)); }
  virtual int32_t Power() const { return PowerWith(true, true); }

  void ApplyAllBoosts(const Battle::StatBoosts& statBoosts, const Battle::StatBoosts& gadgetsTotalBoosts);
  void ApplyStatBoosts(const Battle::StatBoosts& statBoosts);                  // replaces the former boosts
  void ApplyGadgetsTotalBoosts(const Battle::StatBoosts& gadgetsTotalBoosts);  // replaces the former boosts
  Battle::StatBoosts StatBoosts() const;                                       // in the form that battles use
  Battle::StatBoosts GadgetsTotalBoosts() const;

  // ---- By name

  int32_t BaseAttack() const { return CoreStat(Stat::Attack, {}, {}); }
  int32_t BaseDefense() const { return CoreStat(Stat::Defense, {}, {}); }
  int32_t BaseHealth() const { return CoreStat(Stat::Health, {}, {}); }
  int32_t BaseSpeed() const { return CoreStat(Stat::Speed, {}, {}); }
  int32_t Attack() const { return BoostedStat(Stat::Attack); }
  int32_t Defense() const { return BoostedStat(Stat::Defense); }
  int32_t Health() const { return BoostedStat(Stat::Health); }
  int32_t Speed() const { return BoostedStat(Stat::Speed); }
  CustomFloat Piercing() const { return TotalBoost(Stat::Piercing); }
  CustomFloat CriticalDamage() const { return TotalBoost(Stat::CriticalDamage); }
  CustomFloat CriticalDefense() const { return TotalBoost(Stat::CriticalDefense); }
  CustomFloat DebuffResistance() const { return TotalBoost(Stat::DebuffResistance); }
  CustomFloat DebuffAccuracy() const { return TotalBoost(Stat::DebuffAccuracy); }

  CustomFloat AttackBoost() const { return StatBoost(Stat::Attack); }
  CustomFloat DefenseBoost() const { return StatBoost(Stat::Defense); }
  CustomFloat HealthBoost() const { return StatBoost(Stat::Health); }
  CustomFloat SpeedBoost() const { return StatBoost(Stat::Speed); }
  CustomFloat PiercingBoost() const { return StatBoost(Stat::Piercing); }
  CustomFloat CriticalDamageBoost() const { return StatBoost(Stat::CriticalDamage); }
  CustomFloat CriticalDefenseBoost() const { return StatBoost(Stat::CriticalDefense); }
  CustomFloat DebuffResistanceBoost() const { return StatBoost(Stat::DebuffResistance); }
  CustomFloat DebuffAccuracyBoost() const { return StatBoost(Stat::DebuffAccuracy); }

  CustomFloat AttackGadgetTotalBoost() const { return GadgetTotalBoost(Stat::Attack); }
  CustomFloat DefenseGadgetTotalBoost() const { return GadgetTotalBoost(Stat::Defense); }
  CustomFloat HealthGadgetTotalBoost() const { return GadgetTotalBoost(Stat::Health); }
  CustomFloat SpeedGadgetTotalBoost() const { return GadgetTotalBoost(Stat::Speed); }
  CustomFloat PiercingGadgetTotalBoost() const { return GadgetTotalBoost(Stat::Piercing); }
  CustomFloat CriticalDamageGadgetTotalBoost() const { return GadgetTotalBoost(Stat::CriticalDamage); }
  CustomFloat CriticalDefenseGadgetTotalBoost() const { return GadgetTotalBoost(Stat::CriticalDefense); }
  CustomFloat DebuffResistanceGadgetTotalBoost() const { return GadgetTotalBoost(Stat::DebuffResistance); }
  CustomFloat DebuffAccuracyGadgetTotalBoost() const { return GadgetTotalBoost(Stat::DebuffAccuracy); }

  virtual int32_t CriticalChance() const { return _criticalChance; }  // in percent
  virtual int32_t Evolution() const { return _evolution; }
  operator LocalizationCharacterAttributes() const;  // for a skill's description
  virtual int32_t MaxPower() const { return 0; }     // the highest power that this character can reach

  // ---- What boosts add. Core boosts don't include gadgets

  int32_t BasePower() const { return PowerWith(false, false); }
  int32_t StatsBoostPower() const { return PowerWith(true, false); }
  int32_t GadgetsBoostPower() const { return PowerWith(false, true); }
  bool HasAnyCoreBoostApplied() const;
  bool HasAnyBoostApplied() const;

 private:
  using Boosts = std::array<CustomFloat, 9>;  // index: the stat
  static void Assign(Boosts& boosts, const Battle::StatBoosts& values);
  CustomFloat TotalBoost(Stat stat) const { return StatBoost(stat) + GadgetTotalBoost(stat); }
  int32_t BoostedStat(Stat stat) const { return CoreStat(stat, StatBoost(stat), GadgetTotalBoost(stat)); }
  int32_t PowerWith(bool statBoosts, bool gadgets) const;

  std::array<int32_t, 4> _coreStats{};  // index: the stat
  int32_t _criticalChance = 0, _evolution = 0;
  Boosts _statBoosts, _gadgetTotalBoosts;
};

}  // namespace Quib
