#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"

namespace Quib {

// The house of the banks where crates wait until they open.
class HomeScreenBankSlot : public BaseHomeScreenUnlockableSlot {
 public:
  void HandleEnable() override;

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  Engine::Routine CheckBadge();  // a crate is ready at a time of its own
  DESCRIBED(HomeScreenBankSlot)
};

}  // namespace Quib
