#pragma once

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/Chapters/CampaignPartCard.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct InventoryItemsMessage;

// The card of a campaign. A tap shows its chapters. An event's campaign also shows how long it stays.
class CampaignCardViewModel : public CampaignPartCard<CampaignInfo> {
 public:
  PropertyBinding<std::string> Description, Timer;
  PropertyBinding<bool> HasTimer;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CampaignInfo
  void OnShow() override;
  void OnHide() override;
  void OnClick();

 private:
  void HandleInventory(const InventoryItemsMessage& message);
  void ShowTimer();

  ServerCountdown _clock{Timer};
  DESCRIBED(CampaignCardViewModel)
};

}  // namespace Quib
