#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"

namespace Quib {

// The house of the banks, in which crates wait until they can be opened.
class HomeScreenBankSlot : public BaseHomeScreenUnlockableSlot {
 public:
  void HandleEnable() override;

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  Engine::Routine CheckBadge();  // repeatedly, since no event announces that a crate is ready
  DESCRIBED(HomeScreenBankSlot)
};

}  // namespace Quib
