#include "source/Features/Crates/DeliverySystemFacade.h"

#include <algorithm>

#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateDeliveryServiceOnline.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<DeliverySystemFacade> _entry(38);

DeliverySystemFacade::DeliverySystemFacade(Engine::Ref<BaseCrateDeliveryService> crateDeliveryService,
                                           Engine::Ref<CrateFacade> crateFacade,
                                           Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                           Engine::Ref<InventoryFacade> inventoryFacade)
    : _crateDeliveryService(std::move(crateDeliveryService)),
      _crateFacade(std::move(crateFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryFacade(std::move(inventoryFacade)) {}

int32_t DeliverySystemFacade::NextDeliveryTimeInSeconds() const {
  return _crateDeliveryService->NextDeliveryTimeInSeconds();
}

std::shared_ptr<PlayerItemCrate> DeliverySystemFacade::CrateIn(const PlayerItemDeliverySlot& slot) const {
  return slot.StoredCrate.empty() ? nullptr
                                  : _inventoryFacade->GetItemByPlayerItemId<PlayerItemCrate>(slot.StoredCrate);
}

// A crate that is being assigned to a bank stays in its slot until the server has accepted that.
bool DeliverySystemFacade::CanBeTaken(const PlayerItemDeliverySlot& slot) const {
  const auto crate = CrateIn(slot);
  if (!crate) return false;
  return crate->State == ECrateState::Unassigned ||
         (crate->State == ECrateState::Assigned && crate->ReadyAtMillis > 0 &&
          crate->ReadyAtMillis <= _globalTimeFacade->ServerTime());
}

DeliverySystemFacade::Slot DeliverySystemFacade::FirstUsedSlot() const {
  Slot first;
  for (const Slot& slot : _crateDeliveryService->Slots()) {
    if (CanBeTaken(*slot) && (!first || slot->NextDeliveryTime < first->NextDeliveryTime)) first = slot;
  }
  return first;
}

DeliverySystemFacade::Crate DeliverySystemFacade::TutorialCrate() const {
  const Crate& crate = _crateFacade->NewCrate;
  return crate && crate->PlayerItemCrate->IsTutorialItem ? crate : nullptr;
}
DeliverySystemFacade::Crate DeliverySystemFacade::FirstCrate() const {
  if (Crate crate = TutorialCrate()) return crate;
  if (const Slot slot = FirstUsedSlot()) return _crateFacade->GetPlayerCrateByPlayerItemId(slot->StoredCrate);
  const auto orphan = OrphanCrate();
  return orphan ? _crateFacade->GetPlayerCrateByPlayerItemId(orphan->PlayerItemId) : nullptr;
}
bool DeliverySystemFacade::HasCrateAvailable() const { return TutorialCrate() || FirstUsedSlot() || OrphanCrate(); }

DeliverySystemFacade::Crate DeliverySystemFacade::Dequeue() {
  const Slot slot = FirstUsedSlot();
  return slot ? _crateFacade->GetPlayerCrateByPlayerItemId(std::exchange(slot->StoredCrate, "")) : nullptr;
}

bool DeliverySystemFacade::FromDelivery(const PlayerItemCrate& crate) const {
  return std::ranges::any_of(_crateDeliveryService->Slots(),
                             [&](const Slot& slot) { return slot->StoredCrate == crate.PlayerItemId; });
}
void DeliverySystemFacade::RemoveCrate(const PlayerItemCrate& crate) {
  for (const Slot& slot : _crateDeliveryService->Slots()) {
    if (slot->StoredCrate == crate.PlayerItemId) slot->StoredCrate.clear();
  }
}

std::shared_ptr<PlayerItemCrate> DeliverySystemFacade::OrphanCrate() const {
  for (const auto& crate : _inventoryFacade->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    if (crate->State == ECrateState::Unassigned && crate->IsOwn() && !FromDelivery(*crate)) return crate;
  }
  return nullptr;
}

}  // namespace Quib
