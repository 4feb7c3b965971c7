#include "source/Features/Rewards/RewardLabelPalette.h"

namespace Quib {

DESCRIBE(RewardLabelPalette, Engine::DataAsset, DefaultColor, DefaultOutline, MediumQuantityColor,
         MediumQuantityOutline, AlmostOrFullQuantityColor, AlmostOrFullQuantityOutline, MediumQuantityPercent,
         AlmostOrFullQuantityPercent);

RewardLabelColors RewardLabelPalette::GetColorsByQuantityPercent(float percent) const {
  if (percent >= AlmostOrFullQuantityPercent) return {AlmostOrFullQuantityColor, AlmostOrFullQuantityOutline};
  if (percent >= MediumQuantityPercent) return {MediumQuantityColor, MediumQuantityOutline};
  return UsualColors();
}

}  // namespace Quib
