#include "source/Features/Rewards/Unused/LevelUpPopups.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LevelUpCongratsViewModel, ViewModel, LevelUpText);

// ---- Taps

void LevelUpCongratsViewModel::OnShow() {
  ViewModel::OnShow();
  LevelUpText = StringUtils::TryFormat("You leveled up to {0}!", The<InventoryFacade>()->PlayerExperience.Level);
}

}  // namespace Quib
