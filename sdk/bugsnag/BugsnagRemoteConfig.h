#pragma once

#include "sdk/bugsnag/BugsnagConfig.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix::Bugsnag {

// The publisher's remote settings for Bugsnag. Changes take effect at the next start.
class BugsnagRemoteConfig : public RemoteSettings {
 public:
  BugsnagRemoteConfig();  // registers with the dynamic configuration
  void ClearCachedValues() override;
  void ProcessRemoteConfig(const Engine::Any& document) override;

  int32_t GetConfigSamplingRate() const;  // the percentage of devices on which it reports
  // Returns the configuration with which Bugsnag is started, or nothing without a key for this platform.
  std::optional<Engine::ValueMap> GetBugsnagConfig() const;

 private:
  int32_t OwnReportPercentage() const;       // from the build's settings
  int32_t OlderSecondsPerUniqueLog() const;  // stored by earlier versions

  const BugsnagConfig& _config = BugsnagConfig::GetConfig();
  RemoteValue<int32_t> _staticReportPercentage{this, OwnReportPercentage(), "bugsnag_report_percentage",
                                               "KX.ErrorReporter.BugsnagReportPercentage"};
  RemoteValue<std::string> _notifyLevel{this, "exception", "bugsnag_notify_level",
                                        "KX.ErrorReporter.BugsnagNotifyLevel"};
  RemoteValue<int32_t> _maximumBreadcrumbs{this, 50, "bugsnag_max_breadcrumbs",
                                           "KX.ErrorReporter.BugsnagMaximumBreadcrumbs"};
  RemoteValue<bool> _autoCaptureSessions{this, true, "bugsnag_autocapture_sessions",
                                         "KX.ErrorReporter.BugsnagAutocaptureSession"};
  RemoteValue<bool> _autoDetectAnrs{this, true, "bugsnag_auto_detect_anrs", "KX.ErrorReporter.BugsnagAutodetectAnrs"};
  RemoteValue<bool> _autoNotify{this, true, "bugsnag_auto_notify", "KX.ErrorReporter.BugsnagAutoNotify"};
  RemoteValue<std::string> _breadcrumbLogLevel{this, "log", "bugsnag_breadcrumb_log_level",
                                               "KX.ErrorReporter.BugsnagBreadcrumbLogLevel"};
  RemoteValue<int32_t> _secondsPerUniqueLog{this,
                                            OlderSecondsPerUniqueLog(),
                                            "bugsnag_seconds_per_unique_log",
                                            "KX.ErrorReporter.BugsnagSecondsPerUniqueLog",
                                            {.AtLeast = 0}};
  RemoteValue<int32_t> _enabledBreadcrumbTypes{this, 255, "bugsnag_enabled_breadcrumb_types",
                                               "KX.ErrorReporter.BugsnagEnabledBreadcrumbTypes"};
  RemoteValue<bool> _exceptionLogsAsHandled{this, true, "bugsnag_exceptions_logs_as_handled",
                                            "KX.ErrorReporter.BugsnagExceptionLogsAsHandled"};
  RemoteValue<int32_t> _dynamicConfigCacheTime{this, _config.DynamicConfigCacheTime(),
                                               "bugsnag_dynamic_config_cache_time",
                                               "KX.ErrorReporter.BugsnagDynamicConfigCacheTime"};
};

}  // namespace Kestrix::Bugsnag
