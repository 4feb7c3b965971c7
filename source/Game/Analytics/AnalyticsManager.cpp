#include "source/Game/Analytics/AnalyticsManager.h"

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/firebaseanalytics/FirebaseAnalyticsPackage.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Kestrix::Analytics::AnalyticsPackage;

// ---- Life

static const InitializeInventoryFacade::Step _appOpen(3, [] { AnalyticsManager::Instance().TrackAppOpen(); });

AnalyticsManager::AnalyticsManager() {
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&AnalyticsManager::OnAfterViewStateChange>(this));
  Engine::Log::Written().Add(Engine::Bind<&AnalyticsManager::HandleLog>(this));
  Morvent::EventProxy::OnApplicationPaused.AddListener(Engine::Bind<&AnalyticsManager::ResetSnappinessMeasures>(this));
  Morvent::EventProxy::OnApplicationResumed.AddListener(Engine::Bind<&AnalyticsManager::HandleResume>(this));
  _firebaseCheckStart = Engine::Time::Real();
  Engine::Bridge::CallAsync("Firebase.CheckAndFixDependencies", {},
                            Engine::Bind<&AnalyticsManager::HandleFirebaseStatus>(this), "Available");
}

void AnalyticsManager::Initialize() {
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      Engine::Bind<&AnalyticsManager::ErrorHandler>(&Instance()));  // a reset has removed the listener
}

bool AnalyticsManager::FirebaseInitialized() {
  constexpr double patience = 5;  // seconds
  const AnalyticsManager& manager = Instance();
  return manager._isFirebaseChecked || Engine::Time::Real() - manager._firebaseCheckStart > patience;
}

void AnalyticsManager::HandleFirebaseStatus(Engine::Any status) {
  _isFirebaseChecked = true;
  _safeToUseFirebase = status.ToText() == "Available";
  if (!_safeToUseFirebase) {
    Engine::Log::Warning(Engine::Format(
        "Could not resolve all Firebase dependencies: {0}. Data collection will be disabled.", status.ToText()));
  } else if (auto firebase = Kestrix::Firebase::FirebaseAnalyticsPackage::FirebaseAnalyticsApi) {
    firebase->OnStartupComplete();
  }
}

// ---- Sending events

void AnalyticsManager::SendAnalyticsEvent(const std::string& name, Parameters extras, bool isHighPriority) {
  SendAnalyticsEvent(name, std::move(extras), EAnalyticsTarget::Kestrix, isHighPriority);
}

void AnalyticsManager::SendAnalyticsEvent(const std::string& name, Parameters extras, EAnalyticsTarget target,
                                          bool isHighPriority) {
  using Kestrix::Analytics::EventPriority;
  if ((target & EAnalyticsTarget::Kestrix) != EAnalyticsTarget::None) {
    extras["stack_name"] = QuibServiceConfiguration::Instance().EnvironmentName;
    extras["backend_version"] = QuibServiceConfiguration::Instance().BackendVersion;
    if (auto analytics = AnalyticsPackage::AnalyticsEventApi) {
      analytics->TrackCustomEvent(name, extras, isHighPriority ? EventPriority::High : EventPriority::Medium);
    }
    if (isHighPriority) return;
  }
  if ((target & EAnalyticsTarget::Firebase) != EAnalyticsTarget::None) {
    SendFirebaseEvent(name, ConvertExtrasToFirebaseParameters(extras));
  }
}

void AnalyticsManager::SendFirebaseEvent(const std::string& name, const Parameters& parameters) {
  if (_safeToUseFirebase) Engine::Bridge::Call("Firebase.LogEvent", {name, parameters});
}

// Converts texts, integers and floats to the types that Firebase supports. Of any other value, even a double, only the
// name is sent.
AnalyticsManager::Parameters AnalyticsManager::ConvertExtrasToFirebaseParameters(const Parameters& extras) {
  Parameters parameters;
  for (const auto& [name, value] : extras) {
    Engine::Any& parameter = parameters[name];
    if (value.Is<std::string>()) parameter = value;
    if (value.Is<int32_t>() || value.Is<int64_t>()) parameter = value.ToInt();
    if (value.Is<float>()) parameter = value.ToNumber();
  }
  return parameters;
}

// ---- The application

void AnalyticsManager::HandleResume() {
  TrackSysAppOpen();
  ResetSnappinessMeasures();
}

void AnalyticsManager::TrackSysAppOpen() {
  if (auto analytics = AnalyticsPackage::AnalyticsEventApi) analytics->TrackAppOpen("", "");
}

void AnalyticsManager::TrackAppOpen() {
  SendAnalyticsEvent("app_open",
                     {{"player_level", ReadBalances().Level}, {"player_name", AccountSystem::Instance().Name()}});
  auto texts = QuibStaticContentManager::Instance().GetManager<CoreLocalizationContentManager>();
  auto analytics = AnalyticsPackage::AnalyticsEventApi;
  if (texts && analytics) analytics->TrackDeviceProperty("player.ui_locale", texts->Language().Id);
}

void AnalyticsManager::TrackSessionStart() { SendFirebaseEvent(FirebaseEvents::SessionStart); }

void AnalyticsManager::TrackStartupComplete() {
  if (std::exchange(_alreadyStartupCompleted, true)) return;
  if (auto performance = AnalyticsPackage::AnalyticsPerformanceApi) performance->StartupComplete();
}

void AnalyticsManager::TrackClientReset(const std::string& reason, bool isError) {
  SendAnalyticsEvent("client_reset", {{"reason", reason}, {"error", isError}});
}

void AnalyticsManager::TrackBenchmarkComplete(int32_t buildNumber) {
  SendAnalyticsEvent("benchmark_complete", {{"startup_time", float(Engine::Time::Real())},
                                            {"build_number", buildNumber},
                                            {"device_model", Engine::Device().Model}});
}

void AnalyticsManager::TrackDiscloseDownloadSizeOpen(float kilobytes) {
  SendAnalyticsEvent("disclose_size_popup_shown", {{"download_size", kilobytes}});
}

void AnalyticsManager::TrackDiscloseDownloadSizeClose(float kilobytes, bool neverShowAgain) {
  SendAnalyticsEvent("disclose_size_popup_closed",
                     {{"download_size", kilobytes}, {"remember_forever", neverShowAgain}});
}

// ---- Errors

void AnalyticsManager::ErrorHandler(const ErrorNotificationMessage& message) {
  const bool isNetworkError = message.Behaviour == EErrorBehaviour::NetworkError;
  TrackClientCrash(isNetworkError ? EClientCrashErrorType::InternetError : EClientCrashErrorType::ServiceError,
                   message);
}

void AnalyticsManager::TrackClientCrash(EClientCrashErrorType type, const BaseServiceError* error) {
  TrackClientCrash(type, ErrorNotificationMessage{.Severity = EErrorSeverity::Warning,
                                                  .Service = error ? error->Service : EServiceErrorGroup::Unknown,
                                                  .Code = error ? error->ErrorCode : -1});
}

void AnalyticsManager::TrackClientCrash(EClientCrashErrorType type, const ErrorNotificationMessage& error) {
  static const std::string names[] = {"internet_error", "unhandled_exception", "service_error"};
  SendAnalyticsEvent("client_crash",
                     {{"error_type", names[size_t(type)]},
                      {"error_description", StringUtils::TryFormat("ClientServices: subservice has reported an error\n"
                                                                   "Subservice: {0} Error: {1} Msg: {2}",
                                                                   error.Service, error.Code, error.Message)}});
}

// An error that repeats is reported once: sending the report may be what causes it, or it comes with each frame.
void AnalyticsManager::HandleLog(const Engine::LogLine& line) {
  using Engine::Severity;
  constexpr size_t maxErrors = 100, maxPerKind = 10;  // some errors contain a number that changes each time
  if (line.Level == Severity::Info || line.Level == Severity::Warning || _trackedErrors.size() == maxErrors) return;
  std::string kind = line.Text;
  std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
  size_t& trackedOfKind = _trackedKindsOfErrors[kind];
  if (trackedOfKind == maxPerKind || !_trackedErrors.insert(line.Text).second) return;
  ++trackedOfKind;
  SendAnalyticsEvent("client_error", {{"exception", line.Text},
                                      {"is_kill", line.Level == Severity::Exception},
                                      {"signal", ""},
                                      {"stacktrace", line.Stack},
                                      {"incident_id", Engine::Uuid()}});
}

// ---- Memory

void AnalyticsManager::OnAfterViewStateChange(const std::string& oldState, const std::string& newState, int32_t,
                                              const Engine::Any&) {
  if (newState == UIStateConstants::VADOV) TrackClientMemoryUsage(true);
  if (oldState == UIStateConstants::VADOV) TrackClientMemoryUsage(false);
}

void AnalyticsManager::TrackClientMemoryUsage(bool isEnteringBattle) {
  SendAnalyticsEvent("client_memory_usage", {{"used", Engine::Device().MemoryUsed},
                                             {"heap", Engine::Device().MemoryHeap},
                                             {"enter_battle", isEnteringBattle}});
}

}  // namespace Quib
