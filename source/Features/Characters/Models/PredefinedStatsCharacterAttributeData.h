#pragma once

#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"

namespace Quib {

class PredefinedStats;

// The strength of one of the player's characters on a stage, within the stage's limits and with its bonus.
class PredefinedStatsCharacterAttributeData : public PlayerCharacterAttributeData {
 public:
  using Original = std::shared_ptr<PlayerCharacterAttributeData>;
  const Original OriginalCharacter;

  PredefinedStatsCharacterAttributeData(Original originalCharacter, std::shared_ptr<PredefinedStats> predefinedStats,
                                        CustomFloat powerBonusPercentage);
  void SetPredefinedStats(std::shared_ptr<PredefinedStats> predefinedStats);  // null: no limits
  void SetPowerBonusPercentage(CustomFloat powerBonusPercentage) { _powerBonusPercentage = powerBonusPercentage; }

  int32_t Level() const override;
  int32_t Quality() const override;
  int32_t Evolution() const override;
  int32_t ActivePromotionLevel() const override;
  int32_t PromotionOwned() const override;
  CustomFloat StatBoost(Stat stat) const override;
  CustomFloat GadgetTotalBoost(Stat stat) const override;
  int32_t Power() const override;

 private:
  std::shared_ptr<PredefinedStats> _predefinedStats;
  CustomFloat _powerBonusPercentage;
};

}  // namespace Quib
