#pragma once

#include "sdk/errorreporter/FilteringHandler.h"

namespace Kestrix::ErrorReporter {

// What the reporter and its services say of their own work. Nobody hears it, unless a logger that listens is filed with
// KestrixServiceFactory before they start. Any thread.
struct ErrorReporterLogger : Engine::Object {
  virtual void Log(const std::string& /*message*/) {}
  virtual void LogWarning(const std::string& /*message*/) {}
};

// A service that reports crashes and errors, behind the reporter. What one does not offer does nothing. Calls come on
// any thread; only those that say who plays never come at the same time.
struct IErrorReporterService {
  virtual ~IErrorReporterService() = default;
  virtual std::string Name() const = 0;
  virtual void SetUserId(const std::string&) {}
  virtual void SetUsername(const std::string&) {}
  virtual void SetEmail(const std::string&) {}
  virtual void SetDeviceToken(const std::string&) {}  // the collector's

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

  // What the service doesn't send.
  FilteringHandler<FilteredBreadcrumb> BreadcrumbFilteringHandler;
  FilteringHandler<FilteredErrorReport> ReportFilteringHandler;
};

struct IErrorReporterServiceRegistry {
  virtual ~IErrorReporterServiceRegistry() = default;
  // The first one is the default.
  virtual void RegisterErrorReporterService(Engine::Ref<IErrorReporterService> service) = 0;
  virtual void SetDefaultErrorReporterService(const std::string& name) = 0;
};

}  // namespace Kestrix::ErrorReporter
