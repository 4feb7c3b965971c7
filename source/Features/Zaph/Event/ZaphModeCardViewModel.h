#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Game/Screens/UIPaletteLoader.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class ZaphEventInfo;

// The card in the list of adventures that leads to the Zaph events. It shows the most important one.
class ZaphModeCardViewModel : public BaseCampaignCardViewModel {
 public:
  PropertyBinding<std::string> Description, Timer;
  PropertyBinding<bool> HasTimer;  // false: the next date (start or end) is unknown or past

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnClick();

 private:
  void RequestUpdate();  // called when the event begins or ends

  std::shared_ptr<ZaphEventInfo> _event;
  ServerCountdown _clock{Timer, Engine::Bind<&ZaphModeCardViewModel::RequestUpdate>(this)};
  UIPaletteLoader _palette;
  DESCRIBED(ZaphModeCardViewModel)
};

}  // namespace Quib
