#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"

namespace Quib {

class StatBoostFacade;
struct InventoryItemsMessage;
enum class EStatBoostTabType : int32_t;

// One of the two houses in which characters get permanent boosts.
class HomeScreenStatBoostSlot : public BaseHomeScreenUnlockableSlot {
 public:
  void OnSceneStart() override;

 protected:
  virtual EStatBoostTabType StatBoostTabType() const = 0;
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void OnFeatureUnlocked() override { UpdateNotificationBadge(); }
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void HandleInventory(const InventoryItemsMessage& message);

  Engine::Ref<StatBoostFacade> _statBoostFacade;
  DESCRIBED(HomeScreenStatBoostSlot)
};

class HomeScreenStatBoostV1Slot : public HomeScreenStatBoostSlot {
  EStatBoostTabType StatBoostTabType() const override;
  DESCRIBED(HomeScreenStatBoostV1Slot)
};
class HomeScreenStatBoostV2Slot : public HomeScreenStatBoostSlot {
  EStatBoostTabType StatBoostTabType() const override;
  DESCRIBED(HomeScreenStatBoostV2Slot)
};

}  // namespace Quib
