#include "sdk/attribution/AttributionPackage.h"

#include "engine/core/Text.h"
#include "sdk/attribution/AttributionApi.h"
#include "sdk/attribution/AttributionConfig.h"
#include "sdk/attribution/EventRuleConfigService.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Attribution {

static const Packages::Entry<AttributionPackage> _entry(80, "com.kestrix.sdk.attribution", "attribution", "2.3.1");

DESCRIBE(AttributionConfig, Engine::DataAsset, _dynamicConfigCacheMinutes, _clientEventForwarderEnabled);

void AttributionPackage::Init() {
  auto& config = KestrixServiceFactory::Make<AttributionStaticRemoteConfig>();
  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(config);
  auto& api = KestrixServiceFactory::Make<Kestrix::Attribution::AttributionApi>();
  AttributionApi = api;
  if (!config.ClientEventForwarderEnabled) return;
  std::string rules = "AttributionConfig-" + Engine::ToLower(NativeInfo::GetPlatform());
  RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->RegisterConfigType(rules,
                                                                                config.DynamicConfigCacheMinutes);
  KestrixServiceFactory::Make<EventRuleConfigService>(api, rules);
}

}  // namespace Kestrix::Attribution
