#include "sdk/bugsnag/BugsnagRemoteConfig.h"

#include "engine/core/Text.h"
#include "sdk/bugsnag/BugsnagEvent.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/KXLogger.h"
#include "sdk/core/Utilities.h"
#include "sdk/errorreporter/ErrorReporterConfig.h"
#include "sdk/remoteconfig/ConfigType.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::Bugsnag {

using RemoteConfig::RemoteConfigPackage;

static std::string ConfigName() {
  return "BugsnagConfig-" + Engine::ToLower(Engine::EnumName(Engine::Device().Platform));
}

BugsnagRemoteConfig::BugsnagRemoteConfig() {
  RemoteConfigPackage::DynamicRemoteConfigApi->RegisterConfigType(ConfigName(), _dynamicConfigCacheTime);
}

int32_t BugsnagRemoteConfig::OwnReportPercentage() const {
  return _config.GetReportPercentageForPlatform(Engine::Device().Platform);
}

static const std::string _olderUniqueLogKey = "KX.ErrorReporter.BugsnagUniqueLogsTimePeriod";

int32_t BugsnagRemoteConfig::OlderSecondsPerUniqueLog() const { return Prefs.GetInt(_olderUniqueLogKey, 5); }
void BugsnagRemoteConfig::ClearCachedValues() {
  RemoteSettings::ClearCachedValues();
  Prefs.DeleteKey(_olderUniqueLogKey);
}

int32_t BugsnagRemoteConfig::GetConfigSamplingRate() const {
  auto config = RemoteConfigPackage::DynamicRemoteConfigApi->GetConfigType(ConfigName());
  const auto* rate = config.GetConfigProperty("bugsnag_sampling_rate");
  return rate ? rate->GetValueAsInt() : _staticReportPercentage;
}

// Names of settings in older documents.
static constexpr std::pair<const char*, const char*> _olderNames[] = {
    {"bugsnag_unique_logs_time_period", "bugsnag_seconds_per_unique_log"},
    {"bugsnag_uncaught_exceptions_handled", "bugsnag_exceptions_logs_as_handled"}};

// If a document contains no percentage, the previous remote value is dropped.
void BugsnagRemoteConfig::ProcessRemoteConfig(const Engine::Any& document) {
  _staticReportPercentage.Set(OwnReportPercentage());
  Engine::Any section = document["error_reporter"]["bugsnag"];
  if (!section.Is<Engine::ValueMap>()) return;
  Engine::ValueMap settings = section.Get<Engine::ValueMap>();
  for (const auto& [older, name] : _olderNames) {
    if (settings.contains(older)) settings.emplace(name, section[older]);
  }
  RemoteSettings::ProcessRemoteConfig(settings);
}

// ---- Initial configuration of Bugsnag

static std::string LogLevel(const std::string& text) {
  return KestrixCoreExtensions::AsText(KestrixCoreExtensions::SetLogType(TextUtils::Trim(text)));
}

static std::string ReleaseStage() {
  std::string own = ErrorReporter::ErrorReporterConfig::GetConfig().EnvironmentOverride;
  if (!own.empty()) return own;
  return CommonConfig::GetConfig().IsProductionMode() ? "production" : "development";
}

std::optional<Engine::ValueMap> BugsnagRemoteConfig::GetBugsnagConfig() const {
  std::string apiKey =
      _config.GetApiKeyForPlatform(Engine::Device().Platform, CommonConfig::GetConfig().IsProductionMode());
  if (apiKey.empty()) return {};
  Engine::ValueMap config{{"apiKey", apiKey},
                          {"releaseStage", ReleaseStage()},
                          {"autoDetectErrors", _autoNotify.Get()},
                          {"detectAnrs", !_autoNotify || _autoDetectAnrs},
                          {"autoTrackSessions", _autoCaptureSessions.Get()},
                          {"secondsPerUniqueLog", _secondsPerUniqueLog.Get()},
                          {"notifyLogLevel", LogLevel(_notifyLevel)},
                          {"breadcrumbLogLevel", LogLevel(_breadcrumbLogLevel)},
                          {"maximumBreadcrumbs", _maximumBreadcrumbs.Get()},
                          {"reportExceptionLogsAsHandled", _exceptionLogsAsHandled.Get()},
                          {"scriptingBackend", "native"},
                          {"scriptingRuntime", "C++20"},
                          {"apiCompatibility", "standard"}};
  if (auto types = BreadcrumbTypesOf(_enabledBreadcrumbTypes)) config["enabledBreadcrumbTypes"] = *types;
  return config;
}

}  // namespace Kestrix::Bugsnag
