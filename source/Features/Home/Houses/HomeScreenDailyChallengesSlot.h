#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

class GiftGrabFacade;
class GiftGrabStatus;
struct CampaignsListUpdatedMessage;
struct CampaignUpdatedMessage;

// The house of the daily challenges. Its badge also reminds the player of the gift grab.
class HomeScreenDailyChallengesSlot : public BaseHomeScreenSlot {
 public:
  void OnSceneStart() override;
  void HandleEnable() override;
  bool IsUnlocked() override;

 protected:
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void HandleCampaign(const CampaignUpdatedMessage&) { Update(); }
  void HandleList(const CampaignsListUpdatedMessage&) { Update(); }
  void HandleGiftGrab(const std::shared_ptr<GiftGrabStatus>&) { UpdateNotificationBadge(); }
  void Update();
  Engine::Routine CheckBadge();

  Engine::Ref<GiftGrabFacade> _giftGrabFacade;
  DESCRIBED(HomeScreenDailyChallengesSlot)
};

}  // namespace Quib
