#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"

namespace Quib {

class GIConversionProduct;

ENUM(EEnergyPopupType, None = 0, CampaignEnergy = 1, CustomEnergy = 2);

// The context of the popup that sells an energy.
struct ShopEnergyData {
  std::shared_ptr<GIConversionProduct> ConversionProduct;  // none: the popup chooses one
  std::string CostItemId;                                  // the energy
  int32_t CostQuantity = 0;                                // how much the player has just tried to spend; 0: nothing
  EEnergyPopupType EnergyType = EEnergyPopupType::None;
  bool operator==(const ShopEnergyData&) const = default;
};

}  // namespace Quib
