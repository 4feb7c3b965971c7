#include "source/Features/Store/StoreViewData.h"

#include "source/Features/Store/ShopFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void StoreViewData::Toggle(bool isSelected) {
  if (IsSelected == isSelected) return;
  IsSelected = isSelected;
  The<ShopFacade>()->TrackShopEvent((isSelected ? "open_shop_" : "close_shop_") +
                                    AnalyticsManager::ToStoreAction(StoreIdentifier));
  StoreSelectionToggled.Raise(*this);
}

EDataRefreshType StoreViewData::CompareWith(const StoreViewData* other) const {
  if (!other || StoreId != other->StoreId) return EDataRefreshType::FadeOut;
  return NotificationValue == other->NotificationValue ? EDataRefreshType::None : EDataRefreshType::Instant;
}

}  // namespace Quib
