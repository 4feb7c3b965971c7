#pragma once

#include "sdk/ads/networks/AdsAdapterRepository.h"

namespace Kestrix::Ads {

// The networks that every build has: Nimbus bids, Tapjoy brings the offer wall, Soomla watches.
struct DefaultAdsMediatorService : Engine::Object, IAdsMediatorService {
  void RegisterAdapters(bool testMode, const UserInfo& userInfo) override;
};

// AppLovin MAX, the main mediator.
struct MaxAdsMediatorService : Engine::Object, IAdsMediatorService {
  void RegisterAdapters(bool testMode, const UserInfo& userInfo) override;
};

}  // namespace Kestrix::Ads
