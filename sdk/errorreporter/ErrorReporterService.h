#pragma once

#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::ErrorReporter {

// A service that reports crashes and errors, behind the reporter. What one does not offer does nothing. Any thread.
struct IErrorReporterService {
  template <class Filtered>
  struct IFilteringHandler {
    virtual ~IFilteringHandler() = default;
    virtual void AddIgnoredFilter(std::function<bool(const Filtered&)> condition) = 0;
    virtual void AddIgnoredFilter(const std::string& key, IErrorReporterApi::ValueCondition condition) = 0;
    virtual void RemoveAllIgnoredFilters(const std::string& key) = 0;
  };

  virtual ~IErrorReporterService() = default;
  virtual std::string Name() const = 0;
  virtual void SetUserId(const std::string&) {}
  virtual void SetUsername(const std::string&) {}
  virtual void SetEmail(const std::string&) {}
  virtual void SetDeviceToken(const std::string&) {}  // the collector's
  virtual IFilteringHandler<IFilteredBreadcrumb>& BreadcrumbFilteringHandler() = 0;
  virtual IFilteringHandler<IFilteredErrorReport>& ReportFilteringHandler() = 0;

  virtual void LeaveBreadcrumb(const Breadcrumb&) {}
  virtual void NotifyErrorReport(const ErrorReport&) {}
  virtual void Log(const std::string& /*message*/, const std::string& /*breadcrumb*/) {}
  virtual void SetCustomData(const std::string& /*category*/, const std::string& /*attributeName*/,
                             const std::string& /*attributeValue*/) {}
  virtual void ReportException(std::exception_ptr, const std::string& /*context*/, const Engine::ValueMap&) {}
  virtual void ReportError(const std::string& /*condition*/, const std::string& /*stackTrace*/,
                           const std::string& /*type*/) {}
  virtual void AddFeatureFlag(const std::string& /*name*/, const std::string& /*variant*/) {}
  virtual void ClearFeatureFlag(const std::string& /*name*/) {}
  virtual void ClearFeatureFlags() {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationFocus(bool /*hasFocus*/) {}
};

struct IErrorReporterServiceRegistry {
  virtual ~IErrorReporterServiceRegistry() = default;
  virtual void RegisterErrorReporterService(
      Engine::Ref<IErrorReporterService> service) = 0;  // the first is the default
  virtual void SetDefaultErrorReporterService(const std::string& name) = 0;
};

}  // namespace Kestrix::ErrorReporter
