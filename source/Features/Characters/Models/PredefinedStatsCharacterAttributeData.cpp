#include "source/Features/Characters/Models/PredefinedStatsCharacterAttributeData.h"

#include "source/Features/Characters/Models/PredefinedStats.h"

namespace Quib {

PredefinedStatsCharacterAttributeData::PredefinedStatsCharacterAttributeData(
    Original originalCharacter, std::shared_ptr<PredefinedStats> predefinedStats, CustomFloat powerBonusPercentage)
    : PlayerCharacterAttributeData(originalCharacter->PlayerItem),
      OriginalCharacter(std::move(originalCharacter)),
      _powerBonusPercentage(powerBonusPercentage) {
  SetPredefinedStats(std::move(predefinedStats));
}

void PredefinedStatsCharacterAttributeData::SetPredefinedStats(std::shared_ptr<PredefinedStats> predefinedStats) {
  static const auto none = std::make_shared<PredefinedStats>();
  _predefinedStats = predefinedStats ? std::move(predefinedStats) : none;
}

int32_t PredefinedStatsCharacterAttributeData::Level() const {
  return _predefinedStats->Level.Clamp(OriginalCharacter->Level());
}
int32_t PredefinedStatsCharacterAttributeData::Quality() const {
  return _predefinedStats->Quality.Clamp(OriginalCharacter->Quality());
}
int32_t PredefinedStatsCharacterAttributeData::Evolution() const {
  return _predefinedStats->Evolution.Clamp(OriginalCharacter->Evolution());
}
int32_t PredefinedStatsCharacterAttributeData::ActivePromotionLevel() const {
  return _predefinedStats->Promotion.Clamp(OriginalCharacter->ActivePromotionLevel());
}
int32_t PredefinedStatsCharacterAttributeData::PromotionOwned() const { return OriginalCharacter->PromotionOwned(); }

CharacterAttributeData::CustomFloat PredefinedStatsCharacterAttributeData::StatBoost(Stat stat) const {
  const CustomFloat boost = OriginalCharacter->StatBoost(stat);
  auto range = _predefinedStats->StatBoostMap.find(stat);
  if (range == _predefinedStats->StatBoostMap.end()) return boost;
  return CustomFloat::Clamp(boost, range->second.first, range->second.second);
}
CharacterAttributeData::CustomFloat PredefinedStatsCharacterAttributeData::GadgetTotalBoost(Stat stat) const {
  return OriginalCharacter->GadgetTotalBoost(stat);
}

int32_t PredefinedStatsCharacterAttributeData::Power() const {
  const int32_t power = PlayerCharacterAttributeData::Power();
  return power + (power * _powerBonusPercentage).ToInt();
}

}  // namespace Quib
