#include "sdk/clouddiagnostics/EngineCloudDiagnosticsHandler.h"

#include "engine/device/Bridge.h"
#include "sdk/core/FeatureFlag.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::EngineCloudDiagnostics {

using Engine::Bridge;

struct EngineCloudDiagnosticsPackage {
  static void Init() { KestrixServiceFactory::GetService<EngineCloudDiagnosticsHandler>(); }
};
static const Packages::Entry<EngineCloudDiagnosticsPackage> _entry(160, "com.kestrix.sdk.engineclouddiagnostics",
                                                                   "engineclouddiagnostics", "2.0.0");

EngineCloudDiagnosticsHandler::EngineCloudDiagnosticsHandler() {
  AddMetaData("app.coreSdkVersion", Packages::VersionOf("core"));
  auto& userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  AddMetaData("user.id", userId.Get());
  userId.Changed().Add(Engine::Bind(this, [this](const std::string& id) { AddMetaData("user.id", id); }));

  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(_config);
  KestrixServiceFactory::GetService<RemoteConfig::RemoteConfigProvider>().OnRemoteConfigLoaded.Add(
      Engine::Bind<&EngineCloudDiagnosticsHandler::FollowRemoteConfig>(this));
  FollowRemoteConfig();
}

void EngineCloudDiagnosticsHandler::FollowRemoteConfig() const {
  auto& features = KestrixServiceFactory::GetService<FeatureFlag>();
  if (features.ShouldEnableFeature("EngineCloudDiagnostics", _config.ReportPercentage)) {
    EnableErrorReporting();
  } else {
    DissableErrorReporting();
  }
}

void EngineCloudDiagnosticsHandler::AddMetaData(const std::string& key, const std::string& value) const {
  Bridge::Call("CrashReports.SetUserMetadata", {key, value});
}
void EngineCloudDiagnosticsHandler::EnableErrorReporting() const {
  Bridge::Call("CrashReports.SetCaptureExceptions", {true});
}
void EngineCloudDiagnosticsHandler::DissableErrorReporting() const {
  Bridge::Call("CrashReports.SetCaptureExceptions", {false});
}

}  // namespace Kestrix::EngineCloudDiagnostics
