#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class PlayerItemDeliverySlot;

// The slots to which crates are delivered in the course of time.
class BaseCrateDeliveryService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using DeliverySlots = std::vector<std::shared_ptr<PlayerItemDeliverySlot>>;

  virtual const DeliverySlots& Slots() const = 0;
  virtual int32_t NextDeliveryTimeInSeconds() const = 0;
  virtual bool HasEmptySlot() = 0;
  virtual void RefreshSlotsFromInventory() = 0;
};

}  // namespace Quib
