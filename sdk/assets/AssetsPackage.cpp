#include "sdk/assets/AssetsPackage.h"

#include "sdk/assets/AssetsApi.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Assets {

static const Packages::Entry<AssetsPackage> _entry(30, "com.kestrix.sdk.assets", "assets", "2.4.0");

void AssetsPackage::Init() {
  auto& config = KestrixServiceFactory::Make<AssetsRemoteConfig>();
  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(config);
  AssetsApi = KestrixServiceFactory::Make<Kestrix::Assets::AssetsApi>(config);
}

}  // namespace Kestrix::Assets
