#pragma once

#include "sdk/ads/networks/FacebookAdapter.h"
#include "sdk/ads/networks/ProviderManager.h"

namespace Kestrix::Ads {

// Which network delivers which ads. Filled by the mediator services; a missing entry is an empty Ref.
struct AdsAdapterRepository : Engine::Object {
  Engine::OrderedMap<ProviderType, Engine::Ref<ProviderManager>> ProviderManagers;
  Engine::Ref<ProviderManager> MainProviderManager;
  std::map<AdType, Engine::Ref<MediatorAdapter>> MediatorAdapters;     // of the main mediator; OFFERWALL: of Tapjoy
  std::map<AdType, Engine::Ref<MediatorAdapter>> RtbMediatorAdapters;  // of the network that bids in real time
  Ads::FacebookAdapter FacebookAdapter;
};

// A module that provides ad networks.
struct IAdsMediatorService {
  virtual ~IAdsMediatorService() = default;
  virtual void RegisterAdapters(bool testMode, const UserInfo& userInfo) = 0;  // adds them to the repository
};
struct AdsServiceRepository : Engine::Object {
  std::vector<Engine::Ref<IAdsMediatorService>> MediatorServices;  // called in this order
};

}  // namespace Kestrix::Ads
