#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The card of an event with more crates: how long it lasts, and when its wave ends or the next one comes. It is hidden
// when the event has ended.
class CrateInjectionCardViewModel : public ViewModelOf<CrateInjectionEventInfo> {
 public:
  PropertyBinding<std::string> BackgroundMaterial, IconImage;                 // paths of pictures
  PropertyBinding<std::string> PromoText, TitleText, DescriptionText;         // keys
  PropertyBinding<std::string> EventTimeText, WaveTimerText, WaveTimerLabel;  // the last one: a key
  PropertyBinding<bool> HasPromo, IsWaveTimerEnabled, IsInfoButtonActive;

  void OnShow() override;
  void OnHide() override;
  void OnInfoButtonClicked();

 private:
  void ShowWave();
  void HideCard();

  ServerCountdown _eventClock{EventTimeText, Engine::Bind<&CrateInjectionCardViewModel::HideCard>(this)};
  ServerCountdown _waveClock{WaveTimerText, Engine::Bind<&CrateInjectionCardViewModel::ShowWave>(this)};
  DESCRIBED(CrateInjectionCardViewModel)
};

}  // namespace Quib
