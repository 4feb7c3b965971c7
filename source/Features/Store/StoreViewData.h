#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

// How a list shows that an entry has changed.
ENUM(EDataRefreshType, None = 0, Instant = 1, FadeOut = 2);

// A tab of the shop.
class StoreViewData : public Engine::Object {
 public:
  Engine::Event<StoreViewData&> StoreSelectionToggled, StoreClicked;
  std::string StoreId;  // the id of the player's item
  std::string StoreName;
  EBannerType BannerType = EBannerType::None;
  std::string BannerText;
  Engine::Color BannerColor;
  EStoreIdentifier StoreIdentifier = EStoreIdentifier::None;
  bool HasIcon = false;
  std::string TabIconAssetPath;
  int32_t NotificationValue = 0;  // how many of its products have a badge
  bool DisplayTimer = false;
  Engine::Callback<int32_t()> GetStoreRemainingTimeFunc;  // seconds; empty: there is no time limit
  bool IsSelected = false;

  void SelectStore() { Toggle(true); }
  void DeselectStore() { Toggle(false); }
  void ClickStore() { StoreClicked.Raise(*this); }
  EDataRefreshType CompareWith(const StoreViewData* other) const;

 private:
  void Toggle(bool isSelected);
};

}  // namespace Quib
