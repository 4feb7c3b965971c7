#pragma once

#include "protocol/energies.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// An energy: battles cost it, and it refills itself.
class GIGameEnergy : public CatalogueItem<Client::TGameEnergy, GameItemType::GameEnergy> {
 public:
  bool IsWarEnergy() const { return Data().WarEnergy; }
  int64_t RechargePeriod() const { return Data().RechargePeriod; }  // milliseconds; 0: it doesn't refill itself
  int32_t RechargeAmount() const { return Data().RechargeAmount; }
  int32_t RechargeCap() const { return Data().DefaultCap; }  // the energy refills itself up to this amount
  const std::string& ConversionProductId() const { return Data().RelatedConversionProductId; }  // which buys more
};

}  // namespace Quib
