#pragma once

#include <atomic>

#include "sdk/bugsnag/BugsnagEvent.h"
#include "sdk/errorreporter/ErrorReporterService.h"

namespace Kestrix::Bugsnag {

// Sends reports to Bugsnag, whose library is called through the Bridge. Calls before its start are ignored, except for
// the player's identity and the device token, which are passed on when it starts.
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
  bool OnErrorEvent(BugsnagEvent& event);  // called by the library on any thread; false: don't send
  void BlankFilteredBreadcrumbs(BugsnagEvent& event) const;

  void Call(const std::string& operation, std::vector<Engine::Any> arguments) const;
  void PushUser() const;
  void PushDeviceToken() const;

  std::atomic<bool> _isInitialized = false;
  std::string _userId, _username, _email, _deviceToken;
  DESCRIBED(BugsnagErrorReporterService)
};

}  // namespace Kestrix::Bugsnag
