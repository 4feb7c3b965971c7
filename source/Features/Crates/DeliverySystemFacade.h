#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class BaseCrateDeliveryService;
class CrateDataInfo;
class CrateFacade;
class GlobalTimeFacade;
class InventoryFacade;
class PlayerItemCrate;
class PlayerItemDeliverySlot;

// The delivery slots, in which new crates arrive.
class DeliverySystemFacade : public Engine::Object {
 public:
  using Crate = std::shared_ptr<CrateDataInfo>;
  using Slot = std::shared_ptr<PlayerItemDeliverySlot>;

  DeliverySystemFacade(Engine::Ref<BaseCrateDeliveryService> crateDeliveryService, Engine::Ref<CrateFacade> crateFacade,
                       Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade);

  std::string LastCratePlayerItemIdDeliveredInBankManager;  // nothing uses it

  int32_t NextDeliveryTimeInSeconds() const;
  bool FromDelivery(const PlayerItemCrate& crate) const;  // the crate lies in a delivery
  bool HasCrateAvailable() const;                         // a crate waits to be taken
  Slot FirstUsedSlot() const;                             // the slot of the oldest waiting crate; null: no crate waits
  Crate FirstCrate() const;                        // the oldest, else one without a place; the tutorial has its own
  Crate Dequeue();                                 // takes the first crate out of its slot
  void RemoveCrate(const PlayerItemCrate& crate);  // the crate has found another place
  std::shared_ptr<PlayerItemCrate> OrphanCrate() const;  // a crate of the player's without a place; null: there is none

 private:
  Crate TutorialCrate() const;
  std::shared_ptr<PlayerItemCrate> CrateIn(const PlayerItemDeliverySlot& slot) const;
  bool CanBeTaken(const PlayerItemDeliverySlot& slot) const;

  Engine::Ref<BaseCrateDeliveryService> _crateDeliveryService;
  Engine::Ref<CrateFacade> _crateFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
};

}  // namespace Quib
