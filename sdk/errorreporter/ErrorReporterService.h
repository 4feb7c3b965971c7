#pragma once

#include "sdk/errorreporter/FilteringHandler.h"

namespace Kestrix::ErrorReporter {

// Receives the log messages of the error reporter and its services. By default they are discarded; to read them,
// register a logger with KestrixServiceFactory before they start. Thread-safe.
struct ErrorReporterLogger : Engine::Object {
  virtual void Log(const std::string& /*message*/) {}
  virtual void LogWarning(const std::string& /*message*/) {}
};

// A service that sends crash and error reports. Unsupported functions do nothing. Calls come from any thread, but those
// that identify the player never run at the same time.
struct IErrorReporterService {
  virtual ~IErrorReporterService() = default;
  virtual std::string Name() const = 0;
  virtual void SetUserId(const std::string&) {}
  virtual void SetUsername(const std::string&) {}
  virtual void SetEmail(const std::string&) {}
  virtual void SetDeviceToken(const std::string&) {}  // the token at the event collector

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

  // Conditions for records that the service doesn't send.
  FilteringHandler<FilteredBreadcrumb> BreadcrumbFilteringHandler;
  FilteringHandler<FilteredErrorReport> ReportFilteringHandler;
};

struct IErrorReporterServiceRegistry {
  virtual ~IErrorReporterServiceRegistry() = default;
  // The first service becomes the default one.
  virtual void RegisterErrorReporterService(Engine::Ref<IErrorReporterService> service) = 0;
  virtual void SetDefaultErrorReporterService(const std::string& name) = 0;
};

}  // namespace Kestrix::ErrorReporter
