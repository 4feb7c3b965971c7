#pragma once

#include "sdk/errorreporter/ErrorReporterService.h"

namespace Kestrix::ErrorReporter {

// Used while no service is registered: sends nothing, but logs what would be sent, without the player's identity.
class StubErrorReporterService : public Engine::Object, public IErrorReporterService {
 public:
  StubErrorReporterService();
  std::string Name() const override { return "Stub"; }
  void SetUserId(const std::string&) override { Write("UserId = ***"); }
  void SetUsername(const std::string&) override { Write("Username = ***"); }
  void SetEmail(const std::string&) override { Write("Email = ***"); }
  void SetDeviceToken(const std::string&) override { Write("DeviceToken = ***"); }

  void LeaveBreadcrumb(const Breadcrumb& breadcrumb) override;
  void NotifyErrorReport(const ErrorReport& report) override;
  void Log(const std::string& message, const std::string& breadcrumb) override;
  void SetCustomData(const std::string& category, const std::string& attributeName,
                     const std::string& attributeValue) override;
  void ReportException(std::exception_ptr exception, const std::string& context,
                       const Engine::ValueMap& metadata) override;
  void ReportError(const std::string& condition, const std::string& stackTrace, const std::string& type) override;
  void AddFeatureFlag(const std::string& name, const std::string& variant) override;
  void ClearFeatureFlag(const std::string& name) override { Write("Clear Feature Flag " + name); }
  void ClearFeatureFlags() override { Write("Clear Feature Flags"); }

 private:
  void Write(const std::string& message) const { _logger.Log(message + _note); }
  void LogBreadcrumb(const Breadcrumb& breadcrumb, const std::string& message) const;
  void LogReport(const FilteredErrorReport& report, const std::string& message) const;

  ErrorReporterLogger& _logger;
  const std::string _note;
};

}  // namespace Kestrix::ErrorReporter
