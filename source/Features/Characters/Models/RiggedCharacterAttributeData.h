#pragma once

#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

// A defender whose strength the server sets. Screens may show other values than the battle uses.
class RiggedCharacterAttributeData : public GICharacterAttributeData {
 public:
  // The values that screens show instead; 0 or less: the real ones.
  struct Overrides {
    int32_t Level = 0, Quality = 0, Evolution = 0;
    int32_t Power = 0;
    std::shared_ptr<CharacterAttributeData> Attributes;  // null: the real ones
  };
  const bool IsBoss;
  const int32_t Priority;  // place among the defenders

  RiggedCharacterAttributeData(Character gameItem, bool isBoss, int32_t priority, const CharacterProgress& progress,
                               std::string behavior, const Overrides& overrides);

  int32_t AttackOverride() const;
  int32_t DefenseOverride() const;
  int32_t HealthOverride() const;
  int32_t SpeedOverride() const;
  int32_t CriticalChanceOverride() const;
  int32_t Power() const override;
  const std::shared_ptr<GICharacterAttributeData>& GetVisualStatsOverride() const { return _visualOverride; }

  void SetBattleGadgets(const std::vector<Client::TBattleGadget>& gadgets);  // adds to the gadgets that are there
  void SetPowerBonusPercentage(CustomFloat powerBonusPercentage) { _powerBonusPercentage = powerBonusPercentage; }
  void CopyStatBoostValuesFrom(const GICharacterAttributeData& other);

 private:
  int32_t Shown(int32_t (CharacterAttributeData::*value)() const) const;

  std::shared_ptr<GICharacterAttributeData> _visualOverride;
  std::shared_ptr<CharacterAttributeData> _attributeOverride;
  int32_t _powerOverride;
  CustomFloat _powerBonusPercentage;
};

}  // namespace Quib
