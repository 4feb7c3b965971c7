#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"

namespace Quib {

class GIConversionProduct;

ENUM(EEnergyPopupType, None = 0, CampaignEnergy = 1, CustomEnergy = 2);

// What the popup that sells energy is to refill: its context.
struct ShopEnergyData {
  std::shared_ptr<GIConversionProduct> ConversionProduct;  // none: the popup chooses one
  std::string CostItemId;                                  // the energy
  int32_t CostQuantity = 0;                                // that the player needs; 0: he only looks
  EEnergyPopupType EnergyType = EEnergyPopupType::None;
  bool operator==(const ShopEnergyData&) const = default;
};

}  // namespace Quib
