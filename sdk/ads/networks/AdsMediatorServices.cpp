#include "sdk/ads/networks/AdsMediatorServices.h"

#include "engine/device/Device.h"
#include "sdk/ads/networks/AmazonMaxAdapter.h"
#include "sdk/ads/networks/NimbusAdapter.h"
#include "sdk/ads/networks/SimulatedNetwork.h"
#include "sdk/ads/networks/SoomlaAdapter.h"
#include "sdk/ads/networks/TapjoyAdapter.h"
#include "sdk/core/Packages.h"

namespace Kestrix::Ads {

using enum AdType;
using Factory = KestrixServiceFactory;

static void SimulateInEditor(std::initializer_list<ProviderType> providers) {
  if (!Engine::Device().IsEditor) return;
  for (ProviderType provider : providers) Factory::Make<SimulatedNetwork>(provider);
}

void DefaultAdsMediatorService::RegisterAdapters(bool testMode, const UserInfo& userInfo) {
  SimulateInEditor({ProviderType::TAPJOY, ProviderType::NIMBUS, ProviderType::SOOMLA});
  auto& repository = Factory::GetService<AdsAdapterRepository>();

  auto& tapjoy = Factory::Make<TapjoyAdapter>(userInfo, testMode);
  repository.ProviderManagers[ProviderType::TAPJOY] = Factory::Make<TapjoyManager>(tapjoy);
  repository.MediatorAdapters[OFFERWALL] = tapjoy;

  auto& nimbus = Factory::Make<NimbusAdapter>(userInfo, testMode);
  auto& withAmazon = Factory::Make<AmazonNimbusAdapter>(userInfo, testMode);
  auto choose = [&](const std::vector<AdType>& types) -> NimbusAdapter& {
    return AmazonDemand::IsServing(types, ProviderType::NIMBUS, &AmazonNimbusAdapter::ExistsAmazonMediator) ? withAmazon
                                                                                                            : nimbus;
  };
  repository.ProviderManagers[ProviderType::NIMBUS] = Factory::Make<ProviderManager>(choose({INTERSTITIAL, REWARDED}));
  repository.RtbMediatorAdapters[BANNER] = nimbus;
  for (AdType type : {INTERSTITIAL, REWARDED}) repository.RtbMediatorAdapters[type] = choose({type});

  repository.ProviderManagers[ProviderType::SOOMLA] =
      Factory::Make<ProviderManager>(Factory::Make<SoomlaAdapter>(userInfo, testMode));
}

void MaxAdsMediatorService::RegisterAdapters(bool testMode, const UserInfo& userInfo) {
  SimulateInEditor({ProviderType::MAX});
  auto& repository = Factory::GetService<AdsAdapterRepository>();

  auto& max = Factory::Make<MaxAdapter>(userInfo, testMode);
  auto& withAmazon = Factory::Make<AmazonMaxAdapter>(userInfo, testMode);
  auto choose = [&](const std::vector<AdType>& types) -> MaxAdapter& {
    return AmazonDemand::IsServing(types, ProviderType::MAX, &AmazonMaxAdapter::ExistsAmazonMediator) ? withAmazon
                                                                                                      : max;
  };
  repository.MainProviderManager = Factory::Make<ProviderManager>(choose({BANNER, REWARDED, INTERSTITIAL}));
  repository.ProviderManagers[ProviderType::MAX] = repository.MainProviderManager;
  for (AdType type : {BANNER, INTERSTITIAL, REWARDED}) repository.MediatorAdapters[type] = choose({type});
}

// A module of its own, which starts after that of the ads.
struct AdsMaxPackage {
  static void Init() {
    Factory::GetService<AdsServiceRepository>().MediatorServices.push_back(Factory::Make<MaxAdsMediatorService>());
  }
};
static const Packages::Entry<AdsMaxPackage> _entry(146, "com.brisomi.sdk.ads.max", "adsmax", "4.2.5");

}  // namespace Kestrix::Ads
