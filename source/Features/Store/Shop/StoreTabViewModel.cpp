#include "source/Features/Store/Shop/StoreTabViewModel.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/ui/RichText.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreTabWidthData, void, MinWidth, PreferredWidth, AroundName);
DESCRIBE(StoreTabViewModel, InitializableViewModel, TabName, TabIcon, SelectedStoreToggle, HasIcon, HasBanner,
         IsTimerBanner, BannerText, BannerBackgroundColor, NotificationBadge, MinWidth, PreferredWidth,
         TutorialMarkerName, OnStoreClicked, TimerBannerColor, _withIcon, _withoutIcon, _smallestLetters);

void StoreTabViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return ClearBindings();
  _data->StoreSelectionToggled.Add(Engine::Bind<&StoreTabViewModel::ToggleStoreSelection>(this));
  TabName = _data->StoreName;
  TabIcon = _data->TabIconAssetPath;
  HasIcon = _data->HasIcon;
  const StoreTabWidthData& width = HasIcon ? _withIcon : _withoutIcon;
  const float longestWord = Engine::RichText(_data->StoreName).Size(_smallestLetters, 0).X;  // words aren't broken
  MinWidth = std::max(width.MinWidth, width.AroundName + std::ceil(longestWord));
  PreferredWidth = std::max<float>(width.PreferredWidth, MinWidth);
  SelectedStoreToggle = _data->IsSelected;
  NotificationBadge = InGameNotificationUtils::Format(_data->NotificationValue);
  TutorialMarkerName = Engine::ToUpper(Engine::EnumName(_data->StoreIdentifier));
  DrawBanner();
  if (_data->IsSelected) ClearBadgeSoon();
}

void StoreTabViewModel::OnHide() {
  if (_data) _data->StoreSelectionToggled.Remove(Engine::Bind<&StoreTabViewModel::ToggleStoreSelection>(this));
  _clock.Clear();
  StopRoutine(_clearing);
  ViewModelOf::OnHide();
}

void StoreTabViewModel::DrawBanner() {
  IsTimerBanner = _data->BannerType == EBannerType::Timer && _data->DisplayTimer && _data->GetStoreRemainingTimeFunc;
  const int32_t secondsLeft = IsTimerBanner ? _data->GetStoreRemainingTimeFunc() : 0;
  HasBanner = IsTimerBanner ? secondsLeft > 0 : _data->BannerType != EBannerType::None;
  BannerBackgroundColor = IsTimerBanner ? TimerBannerColor : _data->BannerColor;
  if (secondsLeft > 0) {
    _clock.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t{1000} * secondsLeft);
  } else {
    _clock.Clear();
    BannerText = _data->BannerText;
  }
}

void StoreTabViewModel::OnStoreClicked() {
  if (!_data) return;
  ClearBadgeSoon();
  _data->ClickStore();
}
void StoreTabViewModel::ToggleStoreSelection(const StoreViewData& store) {
  SelectedStoreToggle = store.IsSelected;
  ClearBadgeSoon();
}

// Waits until the player has had time to see the badge.
void StoreTabViewModel::ClearBadgeSoon() {
  if (_data->StoreId == StoreFacade::StaticReatomizerStoreId) return;
  StopRoutine(_clearing);
  _clearing = StartRoutine(ClearBadge());
}
Engine::Routine StoreTabViewModel::ClearBadge() {
  co_await Engine::Seconds(1.5f);
  NotificationBadge = InGameNotificationUtils::Badge();
}

}  // namespace Quib
