#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GiftGrabConfig;

// The card among the campaign's chapters that opens the game of the hidden gifts.
class GiftGrabEventCardViewModel : public BaseCampaignCardViewModel {
 public:
  PropertyBinding<std::string> Description, Timer;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnClick();
  void OnInfoButtonPressed();

 private:
  std::shared_ptr<GiftGrabConfig> _data;
  ServerCountdown _clock{Timer};
  DESCRIBED(GiftGrabEventCardViewModel)
};

}  // namespace Quib
