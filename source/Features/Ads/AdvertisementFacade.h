#pragma once

#include "source/Features/Ads/AdvertisementServiceOnline.h"

namespace Quib {

// Videos that the player watches for a reward.
class AdvertisementFacade : public Engine::Object {
 public:
  AdvertisementFacade();
  void GetVideoReward(const AdvertisementServiceOnline::Extras& adsExtraInfo,
                      AdvertisementServiceOnline::Claimed claimed, AdvertisementServiceOnline::Failed failed) {
    _service->GetVideoReward(adsExtraInfo, std::move(claimed), std::move(failed));
  }

 private:
  Engine::Ref<AdvertisementServiceOnline> _service;
};

}  // namespace Quib
