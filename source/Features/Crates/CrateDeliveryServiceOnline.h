#pragma once

#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GlobalTimeService;
class InventoryService;
class PlayerItemDeliverySlot;
struct InventoryItemsMessage;

// The slots to which new crates are delivered after a while.
class BaseCrateDeliveryService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using DeliverySlots = std::vector<std::shared_ptr<PlayerItemDeliverySlot>>;

  virtual DeliverySlots Slots() const = 0;
  virtual int32_t NextDeliveryTimeInSeconds() const = 0;  // 0: no delivery is due
  virtual bool HasEmptySlot() const = 0;
};

// The server delivers a crate only on request, so this service sends a request whenever a delivery is due.
class CrateDeliveryServiceOnline : public BaseCrateDeliveryService {
 public:
  CrateDeliveryServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                             Engine::Ref<GlobalTimeService> globalTimeService);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;
  void Dispose() override;

  DeliverySlots Slots() const override;
  int32_t NextDeliveryTimeInSeconds() const override;
  bool HasEmptySlot() const override;

 private:
  std::optional<int64_t> NextDelivery(int64_t after) const;
  void HandleItems(const InventoryItemsMessage& message);
  void WaitForDelivery();
  void RequestDelivery();
  void HandleDelivered();

  int64_t _requestedFor = -1;  // all deliveries that were due by then have been requested; -1: none
  int64_t _pausesUntil = 0;    // no request is sent before that time
  ServerAlarm _due{Engine::Bind<&CrateDeliveryServiceOnline::RequestDelivery>(this)};
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
};

}  // namespace Quib
