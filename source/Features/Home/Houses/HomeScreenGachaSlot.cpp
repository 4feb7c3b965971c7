#include "source/Features/Home/Houses/HomeScreenGachaSlot.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Gacha/GachaBadges.h"
#include "source/Features/Gacha/GachaStates.h"

namespace Quib {

DESCRIBE(HomeScreenGachaSlot, BaseHomeScreenSlot);

void HomeScreenGachaSlot::UpdateNotificationBadge() { ShowBadge<GachasNotificationBadgeNode>(); }
void HomeScreenGachaSlot::Open() { Morvent::UIManager::Instance().ChangeState(GachaStates::GACHA); }

}  // namespace Quib
