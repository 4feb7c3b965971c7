#include "sdk/bugsnag/BugsnagPackage.h"

#include "sdk/bugsnag/BugsnagErrorReporterService.h"
#include "sdk/bugsnag/BugsnagRemoteConfig.h"
#include "sdk/core/FeatureFlag.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Bugsnag {

static const Packages::Entry<BugsnagPackage> _entry(91, "com.brisomi.sdk.bugsnag", "bugsnag", "7.7.5-1.0.1");

void BugsnagPackage::Init() {
  auto& settings = KestrixServiceFactory::Make<BugsnagRemoteConfig>();
  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(settings);
  auto& features = KestrixServiceFactory::GetService<FeatureFlag>();
  if (!features.ShouldEnableFeature("Bugsnag", settings.GetConfigSamplingRate())) return;
  if (NativeInfo::IsEmulator()) return;

  auto& service = KestrixServiceFactory::Make<BugsnagErrorReporterService>();
  ErrorReporter::ErrorReporterPackage::ErrorReporterServiceRegistry->RegisterErrorReporterService(service);
  if (auto configuration = settings.GetBugsnagConfig()) service.Initialize(*configuration);
}

bool BugsnagPackage::IsErrorReporterServiceRegistered() {
  return KestrixServiceFactory::ServiceExists<BugsnagErrorReporterService>();
}

}  // namespace Kestrix::Bugsnag
