/*
 * Answers what a test run was started with, through one active provider that the rest of the tool
 * asks. The base class turns most getters into a single call of a protected Load function whose
 * result it keeps, so a derived class mainly decides where each value comes from. The empty
 * provider answers with constants instead and stores only the address of the QA service. The
 * static structs at the end give access to the active provider and wrap the sending and checking
 * of web requests.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/net/WebRequest.h"

namespace Kestrix::Pandrel {

// The settings that a test run gets from outside; "" or 0 if missing.
struct IAutomationConfigProvider : Engine::Object {
  virtual bool AppCrashDetected() = 0;
  virtual std::string AppCrashReason() = 0;
  // A non-empty address also makes AutomationConfigProvider::IsAwsDeviceFarmEnvironment return
  // true.
  virtual std::string AutomationConfigUrl() = 0;
  virtual std::string GlimmetBaseUrl() = 0;  // address of the QA service; ends with "/"
  virtual void SetGlimmetBaseUrl(const std::string& url) = 0;
  // Metrics.cpp takes a number above 0 as a later launch of the same run and then continues the
  // saved samples; with 0 it neither reads nor merges them.
  virtual int32_t AutomationRunNumber() = 0;  // one run may start the app several times
  virtual bool CaptureDetailedMetrics() = 0;
  virtual bool ReportDeviceInfo() = 0;
  virtual bool FlushLogs() = 0;
  virtual std::string RunId() = 0;
  virtual std::string DeviceUdid() = 0;
  virtual bool IsOverdraw() = 0;
  virtual Engine::Routine Init() = 0;
  // The text arrives through the handler, not as the result of the routine.
  virtual Engine::Routine GetAutomationConfig(Engine::Callback<void(const std::string&)> configHandler) = 0;
  virtual std::string GetCustomTestSetting(const std::string& key) = 0;
  virtual bool SupportsNativeUiAutomation() = 0;
};

// Loads each value on first use, once.
class BaseAutomationConfigProvider : public IAutomationConfigProvider {
 public:
  // A getter built on Once fixes its answer at the first call: if the source changes afterwards,
  // this object still returns the old value.
  bool AppCrashDetected() override { return Once(_appCrashDetected, &Self::LoadAppCrashDetected); }
  std::string AppCrashReason() override { return Once(_appCrashReason, &Self::LoadAppCrashReason); }
  std::string AutomationConfigUrl() override { return Once(_automationConfigUrl, &Self::LoadAutomationConfigUrl); }
  std::string GlimmetBaseUrl() override;
  // Fills the optional directly, which is the state in which Once returns a value without loading
  // it.
  void SetGlimmetBaseUrl(const std::string& url) override { _glimmetBaseUrl = url; }
  int32_t AutomationRunNumber() override;
  bool CaptureDetailedMetrics() override { return Once(_captureDetailedMetrics, &Self::LoadCaptureDetailedMetrics); }
  bool ReportDeviceInfo() override { return Once(_reportDeviceInfo, &Self::LoadReportDeviceInfo); }
  bool FlushLogs() override { return Once(_flushLogs, &Self::LoadFlushLogs); }
  std::string RunId() override { return Once(_runId, &Self::LoadRunId); }
  std::string DeviceUdid() override { return Once(_deviceUdid, &Self::LoadDeviceUdid); }
  bool IsOverdraw() override { return Once(_isOverdraw, &Self::LoadIsOverdraw); }
  Engine::Routine Init() override { co_return; }
  // Always calls the handler; with "" if there is no configuration.
  Engine::Routine GetAutomationConfig(Engine::Callback<void(const std::string&)> configHandler) override;
  // Ignores the key; a provider with a source for such settings overrides this, as
  // MobileAutomationConfigProvider does.
  std::string GetCustomTestSetting(const std::string&) override { return ""; }
  bool SupportsNativeUiAutomation() override {
    return Once(_supportsNativeUiAutomation, &Self::LoadSupportsNativeUiAutomation);
  }

 protected:
  // A variable passed when the app was started; "" if missing.
  static std::string TryGetVariable(const std::string& name);
  // Once calls a Load function again only if it threw, because the optional then stays empty. A
  // returned "" or false counts as loaded.
  virtual bool LoadAppCrashDetected() = 0;
  virtual std::string LoadAppCrashReason() = 0;
  virtual std::string LoadAutomationConfigUrl() = 0;
  virtual std::string LoadGlimmetBaseUrl() = 0;
  // Text, although the public getter returns int32_t: a derived class hands over the raw value and
  // needn't convert it.
  virtual std::string LoadAutomationRunNumberText() = 0;
  virtual bool LoadCaptureDetailedMetrics() = 0;
  virtual bool LoadReportDeviceInfo() = 0;
  virtual bool LoadFlushLogs() = 0;
  virtual std::string LoadRunId() = 0;
  virtual std::string LoadDeviceUdid() = 0;
  virtual bool LoadIsOverdraw() = 0;
  virtual bool LoadSupportsNativeUiAutomation() = 0;

 private:
  using Self = BaseAutomationConfigProvider;
  // Calling through the member pointer is still a virtual call, so &Self::LoadRunId reaches the
  // override in the derived class although it names the pure function here. The returned reference
  // leads into the member; the getters return by value, so their callers get copies.
  template <class T>
  T& Once(std::optional<T>& value, T (Self::*load)()) {
    if (!value) value = (this->*load)();
    return *value;
  }
  // No value means "not asked yet", which must stay distinct from a loaded false.
  std::optional<bool> _appCrashDetected, _captureDetailedMetrics, _reportDeviceInfo, _flushLogs, _isOverdraw,
      _supportsNativeUiAutomation;
  // Likewise, no value differs from a loaded "". The run number is held as text, in the form in
  // which it is loaded.
  std::optional<std::string> _appCrashReason, _automationConfigUrl, _glimmetBaseUrl, _automationRunNumber, _runId,
      _deviceUdid;
};

// For devices of a test farm: reads the extras of the intent that started the app.
class MobileAutomationConfigProvider : public BaseAutomationConfigProvider {
 public:
  // Uses the key itself as the name of the variable. Nothing is kept here, so each call looks the
  // variable up again.
  std::string GetCustomTestSetting(const std::string& key) override { return TryGetVariable(key); }

 protected:
  bool LoadAppCrashDetected() override { return false; }
  // Not "", unlike the reason in EmptyAutomationConfigProvider, so an empty reason can't serve as
  // the sign that nothing has crashed.
  std::string LoadAppCrashReason() override { return "UNDEFINED"; }
  std::string LoadAutomationConfigUrl() override { return TryGetVariable("automationConfigUrl"); }
  std::string LoadGlimmetBaseUrl() override { return TryGetVariable("glimmetBaseUrl"); }
  std::string LoadAutomationRunNumberText() override { return TryGetVariable("automationRunNumber"); }
  bool LoadCaptureDetailedMetrics() override { return false; }
  bool LoadReportDeviceInfo() override { return false; }
  bool LoadFlushLogs() override { return false; }
  std::string LoadRunId() override { return TryGetVariable("runId"); }
  std::string LoadDeviceUdid() override { return TryGetVariable("deviceUdid"); }
  bool LoadIsOverdraw() override { return false; }
  bool LoadSupportsNativeUiAutomation() override { return false; }
};

// For devices on which no tests are run.
class EmptyAutomationConfigProvider : public IAutomationConfigProvider {
 public:
  EmptyAutomationConfigProvider();
  bool AppCrashDetected() override { return false; }
  std::string AppCrashReason() override { return ""; }
  std::string AutomationConfigUrl() override { return ""; }
  std::string GlimmetBaseUrl() override { return _glimmetBaseUrl; }
  void SetGlimmetBaseUrl(const std::string& url) override { _glimmetBaseUrl = url; }
  int32_t AutomationRunNumber() override { return 0; }
  bool CaptureDetailedMetrics() override { return false; }
  bool ReportDeviceInfo() override { return false; }
  bool FlushLogs() override { return false; }
  std::string RunId() override { return ""; }
  std::string DeviceUdid() override { return ""; }
  bool IsOverdraw() override { return false; }
  Engine::Routine Init() override { co_return; }
  Engine::Routine GetAutomationConfig(Engine::Callback<void(const std::string&)> configHandler) override;
  std::string GetCustomTestSetting(const std::string&) override { return ""; }
  bool SupportsNativeUiAutomation() override { return false; }

 private:
  // The only state of this provider: what SetGlimmetBaseUrl stores is what GlimmetBaseUrl returns.
  std::string _glimmetBaseUrl;
};

// Gives access to the active provider: AutomationConfigProvider::ActiveProvider().RunId().
struct AutomationConfigProvider {
  static IAutomationConfigProvider& ActiveProvider();  // an empty one until another is set
  // Loaded values belong to the provider object, so a new provider starts without those of the
  // previous one and loads its own.
  static void SetActiveProvider(Engine::Owned<IAutomationConfigProvider> provider);
  // Judged only by whether there is a configuration address. The call may be the first to ask for
  // it, and then it also loads and fixes it.
  static bool IsAwsDeviceFarmEnvironment() { return !ActiveProvider().AutomationConfigUrl().empty(); }
  static bool SupportsNativeUiAutomation() { return false; }  // regardless of the provider
};

struct GithubParametersReader {
  static std::string GetEnvironmentParameterFromGithub();  // the default address of the QA service
};

// The checks read the reply stored in the request, so they belong after the awaited end of the
// operation, as in MetricsManager::UploadMetrics.
struct EngineWebRequestExtensions {
  static bool IsNetworkErrorCompat(const Engine::WebRequest& request) {
    return request.Reply().Result == Engine::WebResult::ConnectionError;
  }
  static bool IsHttpErrorCompat(const Engine::WebRequest& request) {
    return request.Reply().Result == Engine::WebResult::ProtocolError;
  }
  // Covers exactly the two results above; another value of WebResult doesn't count as an error
  // here.
  static bool IsAnyErrorCompat(const Engine::WebRequest& request) {
    return IsNetworkErrorCompat(request) || IsHttpErrorCompat(request);
  }
  // Only hands back the operation; the caller awaits it to get the WebReply.
  static Engine::Operation<Engine::WebReply> SendWebRequestCompat(Engine::WebRequest& request) {
    return request.Send();
  }
};

}  // namespace Kestrix::Pandrel
