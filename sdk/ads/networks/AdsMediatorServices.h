#pragma once

#include "sdk/ads/networks/AdsAdapterRepository.h"

namespace Kestrix::Ads {

// The networks in every build: Nimbus bids for ads, Tapjoy provides the offer wall, Soomla only measures.
struct DefaultAdsMediatorService : Engine::Object, IAdsMediatorService {
  void RegisterAdapters(bool testMode, const UserInfo& userInfo) override;
};

// AppLovin MAX, the main mediator.
struct MaxAdsMediatorService : Engine::Object, IAdsMediatorService {
  void RegisterAdapters(bool testMode, const UserInfo& userInfo) override;
};

}  // namespace Kestrix::Ads
