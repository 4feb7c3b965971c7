#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/StoreViewData.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct StoreTabWidthData {
  float MinWidth = 0, PreferredWidth = 0;
  float AroundName = 0;  // what the icon and the margins take of it
  RECORD(StoreTabWidthData)
};

// A tab of the shop: one store, with its badge and its countdown.
class StoreTabViewModel : public ViewModelOf<StoreViewData> {
 public:
  PropertyBinding<std::string> TabName, TabIcon;
  PropertyBinding<bool> SelectedStoreToggle, HasIcon;
  PropertyBinding<bool> HasBanner, IsTimerBanner;
  PropertyBinding<std::string> BannerText;
  PropertyBinding<Engine::Color> BannerBackgroundColor;
  PropertyBinding<std::vector<std::string>> NotificationBadge;
  PropertyBinding<float> MinWidth, PreferredWidth;
  PropertyBinding<std::string> TutorialMarkerName;  // "GEMS"; the tutorial finds the tab by it

  void OnShow() override;
  void OnHide() override;
  void OnStoreClicked();

 private:
  void ToggleStoreSelection(const StoreViewData& store);
  void DrawBanner();
  void ClearBadgeSoon();
  Engine::Routine ClearBadge();

  Engine::Color TimerBannerColor{0.5f, 0.5f, 0.5f, 1};
  StoreTabWidthData _withIcon, _withoutIcon;
  float _smallestLetters = 15;
  ServerCountdown _clock{BannerText, Engine::Bind<&StoreTabViewModel::DrawBanner>(this)};
  Engine::RoutineHandle _clearing;
  DESCRIBED(StoreTabViewModel)
};

}  // namespace Quib
