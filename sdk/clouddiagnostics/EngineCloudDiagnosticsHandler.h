#pragma once

#include "sdk/core/Providers.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix::EngineCloudDiagnostics {

struct EngineCloudDiagnosticsRemoteConfig : RemoteSettings {
  RemoteValue<int32_t> ReportPercentage{
      this, 100, "error_reporter/engine_cloud_diagnostics/engine_cloud_diagnostics_report_percentage",
      "KX.ErrorReporter.EngineCloudDiagnosticsReportPercentage"};
};

// Enables the engine's own crash reports on a certain percentage of the devices, and adds the player's id.
class EngineCloudDiagnosticsHandler : public Engine::Object {
 public:
  EngineCloudDiagnosticsHandler();
  void AddMetaData(const std::string& key, const std::string& value) const;
  void EnableErrorReporting() const;
  void DissableErrorReporting() const;

 private:
  void FollowRemoteConfig() const;

  EngineCloudDiagnosticsRemoteConfig& _config = KestrixServiceFactory::GetService<EngineCloudDiagnosticsRemoteConfig>();
};

}  // namespace Kestrix::EngineCloudDiagnostics
