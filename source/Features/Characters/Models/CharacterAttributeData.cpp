#include "source/Features/Characters/Models/CharacterAttributeData.h"

#include "source/Battle/BattleUtils.h"
#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

using Battle::BattleUtils;

const CharacterAttributeData& CharacterAttributeData::Default() {
  static const CharacterAttributeData weakest(1, 1, 1, 1, 1, 0);
  return weakest;
}

CharacterAttributeData::CharacterAttributeData(int32_t attack, int32_t defense, int32_t health, int32_t speed,
                                               int32_t criticalChance, int32_t evolution)
    : _coreStats{attack, defense, health, speed}, _criticalChance(criticalChance), _evolution(evolution) {}

// Both boosts are calculated from the base value and rounded up separately.
int32_t CharacterAttributeData::CoreStat(Stat stat, CustomFloat boost, CustomFloat gadgetBoost) const {
  const int32_t base = _coreStats.at(size_t(stat));
  return base + (base * boost).Ceiling().ToInt() + (base * gadgetBoost).Ceiling().ToInt();
}

// ---- Boosts

void CharacterAttributeData::Assign(Boosts& boosts, const Battle::StatBoosts& values) {
  for (Stat stat : BattleUtils::AllStatBoostTypes) {
    boosts[size_t(stat)] = BattleUtils::GetBoostAmountByType(stat, values);
  }
}
void CharacterAttributeData::ApplyStatBoosts(const Battle::StatBoosts& statBoosts) { Assign(_statBoosts, statBoosts); }
void CharacterAttributeData::ApplyGadgetsTotalBoosts(const Battle::StatBoosts& gadgetsTotalBoosts) {
  Assign(_gadgetTotalBoosts, gadgetsTotalBoosts);
}
void CharacterAttributeData::ApplyAllBoosts(const Battle::StatBoosts& statBoosts,
                                            const Battle::StatBoosts& gadgetsTotalBoosts) {
  ApplyStatBoosts(statBoosts);
  ApplyGadgetsTotalBoosts(gadgetsTotalBoosts);
}

Battle::StatBoosts CharacterAttributeData::StatBoosts() const {
  Battle::StatBoosts boosts;
  for (Stat stat : BattleUtils::AllStatBoostTypes) boosts[stat] = StatBoost(stat);
  return boosts;
}
Battle::StatBoosts CharacterAttributeData::GadgetsTotalBoosts() const {
  Battle::StatBoosts boosts;
  for (Stat stat : BattleUtils::AllStatBoostTypes) boosts[stat] = GadgetTotalBoost(stat);
  return boosts;
}

bool CharacterAttributeData::HasAnyCoreBoostApplied() const {
  return AttackBoost() + DefenseBoost() + HealthBoost() + SpeedBoost() > CustomFloat::Zero;
}
bool CharacterAttributeData::HasAnyBoostApplied() const {
  return HasAnyCoreBoostApplied() ||
         Piercing() + CriticalDamage() + CriticalDefense() + DebuffResistance() + DebuffAccuracy() > CustomFloat::Zero;
}

CharacterAttributeData::operator LocalizationCharacterAttributes() const {
  LocalizationCharacterAttributes attributes;
  attributes.Attack = Attack();
  attributes.Defense = Defense();
  attributes.Health = Health();
  attributes.Speed = Speed();
  attributes.CriticalChance = CriticalChance();
  return attributes;
}

// ---- Power

int32_t CharacterAttributeData::PowerWith(bool statBoosts, bool gadgets) const {
  auto boost = [&](Stat stat) { return statBoosts ? StatBoost(stat) : CustomFloat(); };
  auto gadgetBoost = [&](Stat stat) { return gadgets ? GadgetTotalBoost(stat) : CustomFloat(); };
  auto core = [&](Stat stat) { return CoreStat(stat, boost(stat), gadgetBoost(stat)); };
  auto total = [&](Stat stat) { return boost(stat) + gadgetBoost(stat); };
  return BattleUtils::ClientCalculateCharacterPower(
      core(Stat::Attack), core(Stat::Defense), core(Stat::Health), core(Stat::Speed), total(Stat::Piercing),
      total(Stat::CriticalDamage), total(Stat::CriticalDefense), total(Stat::DebuffResistance),
      total(Stat::DebuffAccuracy), Evolution());
}

}  // namespace Quib
