#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Math.h"

namespace Quib {

struct RewardLabelColors {
  Engine::Color Foreground, Outline;
  bool operator==(const RewardLabelColors&) const = default;
};

// The colours of a reward's amount: the closer the player's stock is to the cap, the more they warn.
class RewardLabelPalette : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "data/RewardLabelPalette";

  Engine::Color DefaultColor, DefaultOutline;
  Engine::Color MediumQuantityColor, MediumQuantityOutline;
  Engine::Color AlmostOrFullQuantityColor, AlmostOrFullQuantityOutline;
  float MediumQuantityPercent = 0.75f, AlmostOrFullQuantityPercent = 0.9f;  // from this share of the cap on

  RewardLabelColors UsualColors() const { return {DefaultColor, DefaultOutline}; }
  RewardLabelColors GetColorsByQuantityPercent(float percent) const;
  DESCRIBED(RewardLabelPalette)
};

}  // namespace Quib
