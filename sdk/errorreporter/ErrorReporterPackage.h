#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/DateTime.h"

namespace Kestrix::ErrorReporter {

// Selects the error reporting services for a call; by default, only the default service.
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
  // May modify the event before a service sends it: `event.As<Bugsnag::BugsnagEvent>()`.
  std::function<void(const Engine::Any& event)> BeforeNotify = {};
};

// A record that a service is about to send, for filter conditions. A condition may refer to a single value:
// "breadcrumb.message", "report.class", "report.metadata.custom". An unknown key throws KeyNotFoundError.
struct FilteredBreadcrumb : Breadcrumb {
  Engine::Any GetValue(const std::string& key) const;
  Engine::DateTime Timestamp;
};
struct FilteredErrorReport {
  struct Failure {
    std::string Message, Stacktrace, Type, Class;
  };
  Engine::Any GetValue(const std::string& key) const;
  std::string Severity, Context, GroupingId;
  std::vector<Failure> Failures;  // the exception, then its causes
  Engine::OrderedMap<std::string, Engine::ValueMap> MetadataPerCategory;
};

// Reports crashes and errors, and collects additional data for the reports. Thread-safe.
struct IErrorReporterApi {
  using Filter = ErrorReporterServiceFilter;
  using ValueCondition = std::function<bool(const Engine::Any& value)>;

  virtual ~IErrorReporterApi() = default;
  virtual void LeaveBreadcrumb(const Breadcrumb&, const Filter& = {}) {}
  virtual void NotifyErrorReport(const ErrorReport&, const Filter& = {}) {}
  virtual void Log(const std::string& message, const std::string& breadcrumb = "Breadcrumb",
                   const Filter& filter = {}) = 0;  // adds a breadcrumb, which later reports include
  virtual void SetCustomData(const std::string& category, const std::string& attributeName,
                             const std::string& attributeValue, const Filter& filter = {}) = 0;
  virtual void ReportException(std::exception_ptr, const std::string& /*context*/ = "",
                               const Engine::ValueMap& /*metadata*/ = {}, const Filter& = {}) {}
  virtual void ReportError(const std::string& /*condition*/, const std::string& /*stackTrace*/,
                           const std::string& /*type*/, const Filter& = {}) {}

  // A record that meets one of these conditions isn't sent; with a key, the condition receives that value.
  virtual void AddFilterToIgnoreBreadcrumbs(std::function<bool(const FilteredBreadcrumb&)>, const Filter& = {}) {}
  virtual void AddFilterToIgnoreBreadcrumbs(const std::string& /*key*/, ValueCondition, const Filter& = {}) {}
  virtual void RemoveAllFiltersToIgnoreBreadcrumbs(const std::string& /*key*/, const Filter& = {}) {}
  virtual void AddFilterToIgnoreReports(std::function<bool(const FilteredErrorReport&)>, const Filter& = {}) {}
  virtual void AddFilterToIgnoreReports(const std::string& /*key*/, ValueCondition, const Filter& = {}) {}
  virtual void RemoveAllFiltersToIgnoreReports(const std::string& /*key*/, const Filter& = {}) {}

  // Example: AddFilterToIgnoreReports<std::string>("report.class", isHarmless). Reports with a value of another type
  // are sent.
  template <class T>
  void AddFilterToIgnoreBreadcrumbs(const std::string& key, std::function<bool(const T&)> condition,
                                    const Filter& filter = {}) {
    AddFilterToIgnoreBreadcrumbs(key, ConditionOn(std::move(condition)), filter);
  }
  template <class T>
  void AddFilterToIgnoreReports(const std::string& key, std::function<bool(const T&)> condition,
                                const Filter& filter = {}) {
    AddFilterToIgnoreReports(key, ConditionOn(std::move(condition)), filter);
  }

 private:
  template <class T>
  static ValueCondition ConditionOn(std::function<bool(const T&)> condition) {
    return [condition = std::move(condition)](const Engine::Any& value) { return condition(value.Get<T>()); };
  }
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
