#pragma once

#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Quib {

class EnduranceTowerFacade;
class EventCampaignController;

// The picture of the current event on the front of its house.
class HomeScreenEventCampaignItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<std::string> BannerImage;  // a path; empty: the picture of the model itself
  PropertyBinding<bool> HasBanner, EnduranceTowerIndicator;

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void Update();
  std::string FindBanner() const;

  std::string _enduranceTowerBannerPath = "assets/ui/textures/endurance_tower/asset_endurance_tower_banner.png";
  Engine::Ref<EventCampaignController> _controller;
  Engine::Ref<EnduranceTowerFacade> _enduranceTowerFacade;
  DESCRIBED(HomeScreenEventCampaignItem)
};

}  // namespace Quib
