#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EnduranceTowerEventInfo;

// The card of a tower. A card that stands for several towers leads to the list of them.
class EnduranceTowerCardViewModel : public BaseCampaignCardViewModel {
 public:
  PropertyBinding<std::string> Description, Timer;
  PropertyBinding<bool> HasTimer, IsActive;

  void SetData(const Engine::Any& data) override;  // an EnduranceTowerCardContext or an EnduranceTowerEventInfo
  void OnShow() override;
  void OnHide() override;
  void OnClick();

 private:
  std::shared_ptr<EnduranceTowerEventInfo> _event;
  bool _opensHub = false;
  ServerCountdown _clock{Timer};
  DESCRIBED(EnduranceTowerCardViewModel)
};

}  // namespace Quib
