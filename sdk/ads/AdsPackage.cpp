#include "sdk/ads/AdsPackage.h"

#include "engine/core/Log.h"
#include "sdk/ads/AdsApi.h"
#include "sdk/ads/capping/CappingService.h"
#include "sdk/ads/config/AdsConfig.h"
#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/ads/events/FpsReporter.h"
#include "sdk/ads/networks/AdsMediatorServices.h"
#include "sdk/core/DevicePropertiesStorage.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Ads {

static const Packages::Entry<AdsPackage> _entry(140, "com.kestrix.sdk.ads", "ads", "10.4.0");

using Factory = KestrixServiceFactory;

namespace {

struct DummyDebuggerToolService : Engine::Object, IDebuggerToolService {
  void OpenDebuggerTool() override {
    Engine::Log::Info(
        "If you want to use the debugger tool, you need to add to the script define symbols the "
        "BRISOMI_SDK_DEBUGTOOLS symbol");
  }
};
struct AdsDebuggerApi : Engine::Object, IAdsDebuggerApi {
  void OpenDebugToolMenu() override { Factory::GetService<IDebuggerToolService>().OpenDebuggerTool(); }
};

}  // namespace

static void RegisterSettings() {
  auto& settings = Factory::Make<AdsStaticRemoteConfig>();
  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(settings);
  const auto dynamic = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi;
  if (!dynamic) return;
  for (const std::string& name : AdsDynamicRemoteConfig::GetConfigTypeNames()) {
    dynamic->RegisterConfigType(name, settings.DynamicConfigCacheMinutes);
  }
}

// Networks start only on the game's request. Modules with further networks start later and add their services after the
// default one.
void AdsPackage::Init() {
  RegisterSettings();
  Factory::GetService<AdsServiceRepository>().MediatorServices.push_back(Factory::Make<DefaultAdsMediatorService>());
  ServiceBehaviourRegister::Add(Factory::Make<CappingService>());
  ServiceBehaviourRegister::Add(Factory::Make<FpsReporter>());
  Factory::GetService<DevicePropertiesStorage>().Add("sys.ads_sdk_version", Packages::VersionOf("ads"));

  auto& api = Factory::Make<Ads::AdsApi>();
  AdsApi = api;
  AdsExperimentalApi = api;
  if (!Factory::ServiceExists<IDebuggerToolService>()) Factory::Make<DummyDebuggerToolService, IDebuggerToolService>();
  DebuggerApi = Factory::Make<AdsDebuggerApi>();
}

}  // namespace Kestrix::Ads
