#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

class CampaignInfo;
struct CampaignUpdatedMessage;

// The house of the permanent campaigns, with the stars that the player has won in them.
class HomeScreenQuazzoInvasionSlot : public BaseHomeScreenSlot {
 public:
  PropertyBinding<std::string> Progression;  // "7/30"

  void OnSceneStart() override;
  void HandleEnable() override;

 protected:
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void HandleCampaign(const CampaignUpdatedMessage&);
  void UpdateCampaignList();

  std::vector<std::shared_ptr<CampaignInfo>> _fixedCampaigns;
  DESCRIBED(HomeScreenQuazzoInvasionSlot)
};

}  // namespace Quib
