#pragma once

#include <atomic>

#include "sdk/bugsnag/BugsnagEvent.h"
#include "sdk/errorreporter/ErrorReporterService.h"

namespace Kestrix::Bugsnag {

// Bugsnag behind the error reporter. Its library is reached through the bridge; calls before it has started are
// dropped, but the player's identity is kept and told then.
class BugsnagErrorReporterService : public Engine::Object, public ErrorReporter::IErrorReporterService {
 public:
  void Initialize(const Engine::ValueMap& configuration);

  std::string Name() const override { return "bugsnag"; }
  void SetUserId(const std::string& userId) override;
  void SetUsername(const std::string& username) override;
  void SetEmail(const std::string& email) override;
  void SetDeviceToken(const std::string& deviceToken) override;

  void LeaveBreadcrumb(const ErrorReporter::Breadcrumb& breadcrumb) override;
  void NotifyErrorReport(const ErrorReporter::ErrorReport& report) override;
  void Log(const std::string& message, const std::string& breadcrumb) override;
  void SetCustomData(const std::string& category, const std::string& attributeName,
                     const std::string& attributeValue) override;
  void ReportException(std::exception_ptr exception, const std::string& context,
                       const Engine::ValueMap& metadata) override;
  void AddFeatureFlag(const std::string& name, const std::string& variant) override;
  void ClearFeatureFlag(const std::string& name) override;
  void ClearFeatureFlags() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool hasFocus) override;

 private:
  bool OnErrorEvent(BugsnagEvent& event);  // the library's call, on any thread; false: not sent
  void BlankFilteredBreadcrumbs(BugsnagEvent& event) const;

  void Call(const std::string& operation, std::vector<Engine::Any> arguments) const;
  void PushUser() const;
  void PushDeviceToken() const;

  std::atomic<bool> _isInitialized = false;
  std::string _userId, _username, _email, _deviceToken;
  DESCRIBED(BugsnagErrorReporterService)
};

}  // namespace Kestrix::Bugsnag
