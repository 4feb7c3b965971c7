#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/DateTime.h"

namespace Kestrix::ErrorReporter {

// Which of the services behind the reporter a call goes to: unless told otherwise the default one alone.
struct ErrorReporterServiceFilter {
  static ErrorReporterServiceFilter ForAllServices() { return {.IncludeAllServices = true}; }
  static ErrorReporterServiceFilter ForServicesIncludingDefault(std::vector<std::string> names) {
    return {.ServiceNames = std::move(names)};
  }
  static ErrorReporterServiceFilter ForServicesExcludingDefault(std::vector<std::string> names) {
    return {.IncludeDefaultServices = false, .ServiceNames = std::move(names)};
  }
  bool IncludeDefaultServices = true;
  bool IncludeAllServices = false;
  std::vector<std::string> ServiceNames = {};
};

struct BreadcrumbType {
  static constexpr const char *Navigation = "navigation", *Request = "request", *Process = "process", *Log = "log",
                              *User = "user", *State = "state", *Error = "error", *Manual = "manual";
};
struct ReportSeverity {
  static constexpr const char *Info = "info", *Warning = "warning", *Error = "error";
};

struct Breadcrumb {
  std::string Message, Type = BreadcrumbType::Manual;
  Engine::ValueMap Metadata;
};
struct ErrorReport {
  std::exception_ptr Exception;
  std::string Severity = ReportSeverity::Error, Context;
  Engine::OrderedMap<std::string, Engine::ValueMap> MetadataPerCategory;
};

// What a service is about to send, for those who decide whether it may.
struct IFilteredObject {
  virtual ~IFilteredObject() = default;
  virtual Engine::Any GetValue(const std::string& key) const = 0;  // KeyNotFoundError
};
struct IFilteredBreadcrumb : IFilteredObject {
  virtual std::string Message() const = 0;
  virtual std::string Type() const = 0;
  virtual Engine::ValueMap Metadata() const = 0;
  virtual Engine::DateTime Timestamp() const = 0;
};
struct IFilteredErrorReport : IFilteredObject {
  virtual std::string Severity() const = 0;
  virtual std::string Context() const = 0;
  virtual std::string GroupingId() const = 0;
  virtual std::string Message() const = 0;
  virtual std::string Stacktrace() const = 0;
  virtual std::string Type() const = 0;
  virtual std::string Class() const = 0;
  virtual Engine::ValueMap MetadataForCategory(const std::string& category) const = 0;
};

// What reports of crashes and errors tell, and beside the failure itself. Any thread.
struct IErrorReporterApi {
  using Filter = ErrorReporterServiceFilter;
  using ValueCondition = std::function<bool(const Engine::Any& value)>;

  virtual ~IErrorReporterApi() = default;
  virtual void LeaveBreadcrumb(const Breadcrumb&, const Filter& = {}) {}
  virtual void NotifyErrorReport(const ErrorReport&, const Filter& = {}) {}
  virtual void Log(const std::string& message, const std::string& breadcrumb = "Breadcrumb",
                   const Filter& filter = {}) = 0;  // what came before
  virtual void SetCustomData(const std::string& category, const std::string& attributeName,
                             const std::string& attributeValue, const Filter& filter = {}) = 0;
  virtual void ReportException(std::exception_ptr, const std::string& /*context*/ = "",
                               const Engine::ValueMap& /*metadata*/ = {}, const Filter& = {}) {}
  virtual void ReportError(const std::string& /*condition*/, const std::string& /*stackTrace*/,
                           const std::string& /*type*/, const Filter& = {}) {}

  // Whatever meets a condition is not sent; with a key the condition is asked for that value.
  virtual void AddFilterToIgnoreBreadcrumbs(std::function<bool(const IFilteredBreadcrumb&)>, const Filter& = {}) {}
  virtual void AddFilterToIgnoreBreadcrumbs(const std::string& /*key*/, ValueCondition, const Filter& = {}) {}
  virtual void RemoveAllFiltersToIgnoreBreadcrumbs(const std::string& /*key*/, const Filter& = {}) {}
  virtual void AddFilterToIgnoreReports(std::function<bool(const IFilteredErrorReport&)>, const Filter& = {}) {}
  virtual void AddFilterToIgnoreReports(const std::string& /*key*/, ValueCondition, const Filter& = {}) {}
  virtual void RemoveAllFiltersToIgnoreReports(const std::string& /*key*/, const Filter& = {}) {}
};

struct IErrorReporterExperimentsApi {
  using Filter = ErrorReporterServiceFilter;

  virtual ~IErrorReporterExperimentsApi() = default;
  virtual void AddFeatureFlag(const std::string& name, const std::string& variant = "", const Filter& filter = {}) = 0;
  virtual void ClearFeatureFlag(const std::string& name, const Filter& filter = {}) = 0;
  virtual void ClearFeatureFlags(const Filter& filter = {}) = 0;
};

struct IForcedCrashManager {
  virtual ~IForcedCrashManager() = default;
  virtual void TriggerNativeCrash() = 0;
  virtual void TriggerAndroidRuntimeException() = 0;
  virtual void TriggerAndroidOutOfRangeException() = 0;
};

struct IErrorReporterServiceRegistry;

struct ErrorReporterPackage {
  // None until the package has started.
  static inline Engine::Ref<IErrorReporterApi> ErrorReporterApi;
  static inline Engine::Ref<IErrorReporterExperimentsApi> ErrorReporterExperimentsApi;
  static inline Engine::Ref<IErrorReporterServiceRegistry> ErrorReporterServiceRegistry;
  static inline Engine::Ref<IForcedCrashManager> ForcedCrashManager;
  static void Init();
};

}  // namespace Kestrix::ErrorReporter
