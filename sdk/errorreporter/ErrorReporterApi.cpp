#include "sdk/errorreporter/ErrorReporterApi.h"

#include "engine/core/Time.h"

namespace Kestrix::ErrorReporter {

using Service = IErrorReporterService;

void ErrorReporterApi::ForEachService(const Filter& filter, const std::function<void(Service&)>& call) {
  for (const auto& service : _services.GetErrorReporterServices(filter)) {
    Engine::FrameClock::Guard("An error reporter failed", [&] { call(*service); });
  }
}

void ErrorReporterApi::OnApplicationFocus(bool hasFocus) {
  ForEachService(Filter::ForAllServices(), [&](Service& service) { service.OnApplicationFocus(hasFocus); });
}
void ErrorReporterApi::OnApplicationPause(bool paused) {
  ForEachService(Filter::ForAllServices(), [&](Service& service) { service.OnApplicationPause(paused); });
}

// ---- Reports

void ErrorReporterApi::LeaveBreadcrumb(const Breadcrumb& breadcrumb, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.LeaveBreadcrumb(breadcrumb); });
}
void ErrorReporterApi::NotifyErrorReport(const ErrorReport& errorReport, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.NotifyErrorReport(errorReport); });
}
void ErrorReporterApi::Log(const std::string& message, const std::string& breadcrumb, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.Log(message, breadcrumb); });
}
void ErrorReporterApi::SetCustomData(const std::string& category, const std::string& attributeName,
                                     const std::string& attributeValue, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.SetCustomData(category, attributeName, attributeValue); });
}
void ErrorReporterApi::ReportException(std::exception_ptr exception, const std::string& context,
                                       const Engine::ValueMap& metadata, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ReportException(exception, context, metadata); });
}
void ErrorReporterApi::ReportError(const std::string& condition, const std::string& stackTrace, const std::string& type,
                                   const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ReportError(condition, stackTrace, type); });
}

// ---- Filters

void ErrorReporterApi::AddFilterToIgnoreBreadcrumbs(std::function<bool(const FilteredBreadcrumb&)> condition,
                                                    const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.BreadcrumbFilteringHandler.AddIgnoredFilter(condition); });
}
void ErrorReporterApi::AddFilterToIgnoreBreadcrumbs(const std::string& key, ValueCondition condition,
                                                    const Filter& filter) {
  ForEachService(filter,
                 [&](Service& service) { service.BreadcrumbFilteringHandler.AddIgnoredFilter(key, condition); });
}
void ErrorReporterApi::RemoveAllFiltersToIgnoreBreadcrumbs(const std::string& key, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.BreadcrumbFilteringHandler.RemoveAllIgnoredFilters(key); });
}
void ErrorReporterApi::AddFilterToIgnoreReports(std::function<bool(const FilteredErrorReport&)> condition,
                                                const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ReportFilteringHandler.AddIgnoredFilter(condition); });
}
void ErrorReporterApi::AddFilterToIgnoreReports(const std::string& key, ValueCondition condition,
                                                const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ReportFilteringHandler.AddIgnoredFilter(key, condition); });
}
void ErrorReporterApi::RemoveAllFiltersToIgnoreReports(const std::string& key, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ReportFilteringHandler.RemoveAllIgnoredFilters(key); });
}

// ---- Experiments

void ErrorReporterApi::AddFeatureFlag(const std::string& name, const std::string& variant, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.AddFeatureFlag(name, variant); });
}
void ErrorReporterApi::ClearFeatureFlag(const std::string& name, const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ClearFeatureFlag(name); });
}
void ErrorReporterApi::ClearFeatureFlags(const Filter& filter) {
  ForEachService(filter, [&](Service& service) { service.ClearFeatureFlags(); });
}

}  // namespace Kestrix::ErrorReporter
