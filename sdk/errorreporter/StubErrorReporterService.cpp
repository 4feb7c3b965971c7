#include "sdk/errorreporter/StubErrorReporterService.h"

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "sdk/errorreporter/ErrorReporterConfig.h"

namespace Kestrix::ErrorReporter {

DESCRIBE(ErrorReporterConfig, Engine::DataAsset, EnvironmentOverride, DocumentationUrl);

StubErrorReporterService::StubErrorReporterService()
    : _logger(KestrixServiceFactory::GetService<ErrorReporterLogger>()),
      _note("\nStub implementation.\nCheck " + ErrorReporterConfig::GetConfig().DocumentationUrl +
            "/v/developer-guides/monitoring/error-reporting for available providers.") {}

void StubErrorReporterService::LogBreadcrumb(const Breadcrumb& breadcrumb, const std::string& message) const {
  if (!BreadcrumbFilteringHandler.ShouldBeFilteredOut({breadcrumb, Engine::Time::Utc()})) Write(message);
}
void StubErrorReporterService::LogReport(const FilteredErrorReport& report, const std::string& message) const {
  if (!ReportFilteringHandler.ShouldBeFilteredOut(report)) Write(message);
}

void StubErrorReporterService::LeaveBreadcrumb(const Breadcrumb& breadcrumb) {
  LogBreadcrumb(breadcrumb, "LeaveBreadcrumb(" + breadcrumb.Message + ")");
}
void StubErrorReporterService::Log(const std::string& message, const std::string& breadcrumb) {
  LogBreadcrumb({message, BreadcrumbType::Log}, "Log(" + message + ", " + breadcrumb + ")");
}
// The value isn't logged, since it may identify the player.
void StubErrorReporterService::SetCustomData(const std::string& category, const std::string& attributeName,
                                             const std::string&) {
  Write("SetCustomData(" + category + ", " + attributeName + ", ***)");
}

void StubErrorReporterService::NotifyErrorReport(const ErrorReport& report) {
  LogReport({.Severity = report.Severity,
             .Context = report.Context,
             .Failures = FailuresOf(report.Exception),
             .MetadataPerCategory = report.MetadataPerCategory},
            "NotifyExceptionReport(" + Engine::ErrorText(report.Exception) + ")");
}
void StubErrorReporterService::ReportException(std::exception_ptr exception, const std::string& context,
                                               const Engine::ValueMap& metadata) {
  LogReport({.Severity = "exception",
             .Context = context,
             .Failures = FailuresOf(exception),
             .MetadataPerCategory = {{"metadata", metadata}}},
            "ReportException(" + Engine::ErrorText(exception) + ", " + context + ")");
}
void StubErrorReporterService::ReportError(const std::string& condition, const std::string& stackTrace,
                                           const std::string& type) {
  LogReport({.Severity = ReportSeverity::Error,
             .Failures = {{.Message = condition, .Stacktrace = stackTrace, .Type = "error"}},
             .MetadataPerCategory = {{"metadata", {{"condition", condition}}}}},
            "ReportError(" + condition + ", " + stackTrace + ", " + type + ")");
}

void StubErrorReporterService::AddFeatureFlag(const std::string& name, const std::string& variant) {
  Write("Add Feature Flag " + name + " variant " + variant);
}

}  // namespace Kestrix::ErrorReporter
