#pragma once

#include "sdk/ads/networks/FacebookAdapter.h"
#include "sdk/ads/networks/ProviderManager.h"

namespace Kestrix::Ads {

// Who brings which ads. Filled by the mediator services; an entry that nobody has made reads as missing.
struct AdsAdapterRepository : Engine::Object {
  Engine::OrderedMap<ProviderType, Engine::Ref<ProviderManager>> ProviderManagers;
  Engine::Ref<ProviderManager> MainProviderManager;
  std::map<AdType, Engine::Ref<MediatorAdapter>> MediatorAdapters;     // of the main mediator
  std::map<AdType, Engine::Ref<MediatorAdapter>> RtbMediatorAdapters;  // who bids in real time
  Ads::FacebookAdapter FacebookAdapter;
};

// A module that brings networks.
struct IAdsMediatorService {
  virtual ~IAdsMediatorService() = default;
  virtual void RegisterAdapters(bool testMode, const UserInfo& userInfo) = 0;  // files them in the repository
};
struct AdsServiceRepository : Engine::Object {
  std::vector<Engine::Ref<IAdsMediatorService>> MediatorServices;  // asked in this order
};

}  // namespace Kestrix::Ads
