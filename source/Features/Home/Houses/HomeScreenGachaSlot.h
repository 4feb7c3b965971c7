#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

// The house of the prize wheels.
class HomeScreenGachaSlot : public BaseHomeScreenSlot {
 protected:
  void UpdateNotificationBadge() override;
  void Open() override;
  DESCRIBED(HomeScreenGachaSlot)
};

}  // namespace Quib
