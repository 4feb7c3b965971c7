#include "source/Features/Crates/CrateDeliveryServiceOnline.h"

#include <algorithm>

#include "engine/core/DateTime.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/NotificationManager.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<BaseCrateDeliveryService, CrateDeliveryServiceOnline> _entry(24);

CrateDeliveryServiceOnline::CrateDeliveryServiceOnline(ClientServices& parent,
                                                       Engine::Ref<InventoryService> inventoryService,
                                                       Engine::Ref<GlobalTimeService> globalTimeService)
    : BaseCrateDeliveryService(parent),
      _inventoryService(std::move(inventoryService)),
      _globalTimeService(std::move(globalTimeService)) {}

void CrateDeliveryServiceOnline::AfterInitialize() {
  _inventoryService->InventoryListeners.Add(Engine::Bind<&CrateDeliveryServiceOnline::HandleItems>(this));
  WaitForDelivery();
  AnalyticsManager::Instance().AddCrateDeliveryServiceInitialization(true, 0,
                                                                     Engine::Time::Utc().Ticks / 10'000 % 1000);
}
void CrateDeliveryServiceOnline::Dispose() {
  _due.Clear();
  BaseCrateDeliveryService::Dispose();
}

// ---- The slots

CrateDeliveryServiceOnline::DeliverySlots CrateDeliveryServiceOnline::Slots() const {
  return _inventoryService->GetItemsByType<PlayerItemDeliverySlot>(EPlayerItemType::DeliverySlot);
}
bool CrateDeliveryServiceOnline::HasEmptySlot() const {
  return std::ranges::any_of(Slots(), [](const auto& slot) { return slot->StoredCrate.empty(); });
}

std::optional<int64_t> CrateDeliveryServiceOnline::NextDelivery(int64_t after) const {
  std::optional<int64_t> next;
  for (const auto& slot : Slots()) {
    if (!slot->StoredCrate.empty() || slot->NextDeliveryTime <= after) continue;
    next = std::min(next.value_or(INT64_MAX), slot->NextDeliveryTime);
  }
  return next;
}
int32_t CrateDeliveryServiceOnline::NextDeliveryTimeInSeconds() const {
  const int64_t now = _globalTimeService->ServerTime();
  const auto next = NextDelivery(now);
  return next ? int32_t(TimeDiffHelper::GetDifferenceInSeconds(*next, now)) : 0;
}

// ---- Deliveries

void CrateDeliveryServiceOnline::HandleItems(const InventoryItemsMessage& message) {
  if (std::ranges::count(message.Items, EPlayerItemType::DeliverySlot, [](const auto& item) { return item->Type; })) {
    _requestedFor = -1;
    WaitForDelivery();
  }
}

// The wait is short if a crate was due while the game was closed.
void CrateDeliveryServiceOnline::WaitForDelivery() {
  static constexpr int64_t shortestWait = 10'000;
  const auto device = The<NotificationManager>();
  device->CancelNotification(ELocalNotificationCategory::CrateDelivery);
  const auto next = NextDelivery(_requestedFor);
  if (!next) return _due.Clear();
  const int64_t now = _globalTimeService->ServerTime();
  const int64_t time = std::max({now + shortestWait, *next, _pausesUntil});
  _due.Set(time);
  if (_inventoryService->GetItemsByType(EPlayerItemType::CompetitivePlayUnlocker).empty()) return;
  device->ScheduleNotification(ELocalNotificationCategory::CrateDelivery,
                               int32_t(TimeDiffHelper::GetDifferenceInSeconds(time, now)));
}

// Requests all crates that are due now. What the response doesn't contain can't be delivered before a slot changes, so
// it isn't requested again until then. Only a crate that has just become due is requested once more, because the clocks
// of the server's machines differ. If the request fails, the next one follows after the pause, so that errors don't
// accumulate. A failure also reloads all items, which doesn't shorten the pause.
void CrateDeliveryServiceOnline::RequestDelivery() {
  static constexpr int64_t clocksDiffer = 2'000;
  static constexpr int64_t pause = 60'000;
  const int64_t now = _globalTimeService->ServerTime();
  _requestedFor = now - clocksDiffer;
  _pausesUntil = now + pause;
  _due.Set(_pausesUntil);
  _inventoryService->RefreshCrateSlots(Engine::Bind<&CrateDeliveryServiceOnline::HandleDelivered>(this));
}

void CrateDeliveryServiceOnline::HandleDelivered() {
  _pausesUntil = 0;
  WaitForDelivery();
}

}  // namespace Quib
