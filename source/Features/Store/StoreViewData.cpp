#include "source/Features/Store/StoreViewData.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

void StoreViewData::Toggle(bool isSelected) {
  if (IsSelected == isSelected) return;
  IsSelected = isSelected;
  Glidan::ServiceFactory::Instance().Resolve<ShopFacade>()->TrackShopEvent(
      (isSelected ? "open_shop_" : "close_shop_") + AnalyticsManager::ToStoreAction(StoreIdentifier));
  StoreSelectionToggled.Raise(*this);
}

EDataRefreshType StoreViewData::CompareWith(const StoreViewData* other) const {
  if (!other || StoreId != other->StoreId) return EDataRefreshType::FadeOut;
  return NotificationValue == other->NotificationValue ? EDataRefreshType::None : EDataRefreshType::Instant;
}

}  // namespace Quib
