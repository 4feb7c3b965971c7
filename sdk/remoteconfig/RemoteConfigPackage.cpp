#include "sdk/remoteconfig/RemoteConfigPackage.h"

#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/DynamicRemoteConfigService.h"
#include "sdk/remoteconfig/RemoteConfigServiceBehaviour.h"

namespace Kestrix::RemoteConfig {

static const Packages::Entry<RemoteConfigPackage> _entry(60, "com.kestrix.sdk.remoteconfig", "remoteconfig", "3.1.0");

void RemoteConfigPackage::Init() {
  auto& common = KestrixServiceFactory::Make<CommonRemoteConfig>();
  RemoteConfigProcessors::AddRemoteConfigProcessor(common);
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<RemoteConfigServiceBehaviour>(common));
  auto& service = KestrixServiceFactory::Make<DynamicRemoteConfigService>();
  ServiceBehaviourRegister::Add(service);
  DynamicRemoteConfigApi = service;
}

// All modules have registered their config types by now.
void RemoteConfigPackage::AfterInit() {
  if (DynamicRemoteConfigApi) DynamicRemoteConfigApi->Fetch();
}

}  // namespace Kestrix::RemoteConfig
