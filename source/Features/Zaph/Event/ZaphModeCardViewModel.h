#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Game/Screens/UIPaletteLoader.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class ZaphEventInfo;

// Leads from the list of adventures to the bosses. It shows the one who matters most now.
class ZaphModeCardViewModel : public BaseCampaignCardViewModel {
 public:
  PropertyBinding<std::string> Description, Timer;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnClick();

 private:
  void AskForNews();  // he comes now, or goes

  std::shared_ptr<ZaphEventInfo> _event;
  ServerCountdown _clock{Timer, Engine::Bind<&ZaphModeCardViewModel::AskForNews>(this)};
  UIPaletteLoader _palette;
  DESCRIBED(ZaphModeCardViewModel)
};

}  // namespace Quib
