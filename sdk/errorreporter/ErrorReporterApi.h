#pragma once

#include "sdk/core/ServiceBehaviours.h"
#include "sdk/errorreporter/ErrorReporterServiceRegistry.h"

namespace Kestrix::ErrorReporter {

// Passes each call on to the selected services. An error in one service affects neither the others nor the caller.
class ErrorReporterApi : public AbstractServiceBehaviour,
                         public IErrorReporterApi,
                         public IErrorReporterExperimentsApi {
 public:
  using Filter = ErrorReporterServiceFilter;
  using IErrorReporterApi::AddFilterToIgnoreBreadcrumbs;
  using IErrorReporterApi::AddFilterToIgnoreReports;

  explicit ErrorReporterApi(ErrorReporterServiceRegistry& services) : _services(services) {}
  int32_t Priority() const override { return 2; }
  void OnApplicationFocus(bool hasFocus) override;
  void OnApplicationPause(bool paused) override;

  void LeaveBreadcrumb(const Breadcrumb& breadcrumb, const Filter& filter) override;
  void NotifyErrorReport(const ErrorReport& errorReport, const Filter& filter) override;
  void Log(const std::string& message, const std::string& breadcrumb, const Filter& filter) override;
  void SetCustomData(const std::string& category, const std::string& attributeName, const std::string& attributeValue,
                     const Filter& filter) override;
  void ReportException(std::exception_ptr exception, const std::string& context, const Engine::ValueMap& metadata,
                       const Filter& filter) override;
  void ReportError(const std::string& condition, const std::string& stackTrace, const std::string& type,
                   const Filter& filter) override;

  void AddFilterToIgnoreBreadcrumbs(std::function<bool(const FilteredBreadcrumb&)> condition,
                                    const Filter& filter) override;
  void AddFilterToIgnoreBreadcrumbs(const std::string& key, ValueCondition condition, const Filter& filter) override;
  void RemoveAllFiltersToIgnoreBreadcrumbs(const std::string& key, const Filter& filter) override;
  void AddFilterToIgnoreReports(std::function<bool(const FilteredErrorReport&)> condition,
                                const Filter& filter) override;
  void AddFilterToIgnoreReports(const std::string& key, ValueCondition condition, const Filter& filter) override;
  void RemoveAllFiltersToIgnoreReports(const std::string& key, const Filter& filter) override;

  void AddFeatureFlag(const std::string& name, const std::string& variant, const Filter& filter) override;
  void ClearFeatureFlag(const std::string& name, const Filter& filter) override;
  void ClearFeatureFlags(const Filter& filter) override;

 private:
  void ForEachService(const Filter& filter, const std::function<void(IErrorReporterService&)>& call);

  ErrorReporterServiceRegistry& _services;
};

}  // namespace Kestrix::ErrorReporter
