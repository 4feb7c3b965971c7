#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"

#include "protocol/battle_parameters.h"

namespace Quib {

static CharacterProgress Dressed(CharacterProgress progress, const RiggedCharacterAttributeData::Overrides& overrides) {
  if (overrides.Level > 0) progress.Level = overrides.Level;
  if (overrides.Quality > 0) progress.Quality = overrides.Quality;
  if (overrides.Evolution > 0) progress.Evolution = overrides.Evolution;
  return progress;
}

RiggedCharacterAttributeData::RiggedCharacterAttributeData(Character gameItem, bool isBoss, int32_t priority,
                                                           const CharacterProgress& progress, std::string behavior,
                                                           const Overrides& overrides)
    : GICharacterAttributeData(std::move(gameItem), progress, std::move(behavior)),
      IsBoss(isBoss),
      Priority(priority),
      _visualOverride(std::make_shared<GICharacterAttributeData>(GameItem, Dressed(progress, overrides), Behavior)),
      _attributeOverride(overrides.Attributes),
      _powerOverride(overrides.Power) {}

// ---- What screens show

int32_t RiggedCharacterAttributeData::Shown(int32_t (CharacterAttributeData::*value)() const) const {
  const int32_t overridden = _attributeOverride ? (*_attributeOverride.*value)() : 0;
  return overridden > 0 ? overridden : (this->*value)();
}
int32_t RiggedCharacterAttributeData::AttackOverride() const { return Shown(&CharacterAttributeData::Attack); }
int32_t RiggedCharacterAttributeData::DefenseOverride() const { return Shown(&CharacterAttributeData::Defense); }
int32_t RiggedCharacterAttributeData::HealthOverride() const { return Shown(&CharacterAttributeData::Health); }
int32_t RiggedCharacterAttributeData::SpeedOverride() const { return Shown(&CharacterAttributeData::Speed); }
int32_t RiggedCharacterAttributeData::CriticalChanceOverride() const {
  return Shown(&CharacterAttributeData::CriticalChance);
}

int32_t RiggedCharacterAttributeData::Power() const {
  if (_powerOverride > 0) return _powerOverride;
  const int32_t power = GICharacterAttributeData::Power();
  return power + (power * _powerBonusPercentage).ToInt();
}

// ---- Set after the construction

void RiggedCharacterAttributeData::SetBattleGadgets(const std::vector<Client::TBattleGadget>& gadgets) {
  BattleGadgets.insert(BattleGadgets.end(), gadgets.begin(), gadgets.end());
}
void RiggedCharacterAttributeData::CopyStatBoostValuesFrom(const GICharacterAttributeData& other) {
  ApplyAllBoosts(other.StatBoosts(), other.GadgetsTotalBoosts());
}

}  // namespace Quib
