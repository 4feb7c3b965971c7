#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

class DefaultRewardData;
class PromotionRewardData;
enum class ECharacterPromotionAcquisitionState : int32_t;

// A promotion that the player already had, and what the player gets instead.
class CharacterPromotionDuplicatesUpgradesData : public Engine::Object {
 public:
  const std::shared_ptr<PromotionRewardData> PromotionReward;
  const std::shared_ptr<DefaultRewardData> ConvertedMaterial;
  const ECharacterPromotionAcquisitionState AcquisitionState;
  const int32_t ConvertedLevel;
  bool IsMultiple;  // other promotions are shown with it

  CharacterPromotionDuplicatesUpgradesData(std::shared_ptr<PromotionRewardData> promotionReward,
                                           std::shared_ptr<DefaultRewardData> material,
                                           ECharacterPromotionAcquisitionState acquisitionState, int32_t convertedLevel,
                                           bool isMultiple)
      : PromotionReward(std::move(promotionReward)),
        ConvertedMaterial(std::move(material)),
        AcquisitionState(acquisitionState),
        ConvertedLevel(convertedLevel),
        IsMultiple(isMultiple) {}
};

}  // namespace Quib
