#include "sdk/bugsnag/BugsnagEvent.h"

#include <algorithm>

#include "engine/core/Text.h"

namespace Kestrix::Bugsnag {

using ErrorReporter::BreadcrumbType;
using ErrorReporter::ReportSeverity;

static std::string TextOf(const std::vector<BugsnagEvent::Frame>& stacktrace) {
  std::string text;
  for (const auto& frame : stacktrace) {
    text += Engine::Format("at {0}{1}({2}:{3})\n", frame.SymbolAddress, frame.Method, frame.File, frame.LineNumber);
  }
  return text;
}

ErrorReporter::FilteredErrorReport ToFilteredErrorReport(const BugsnagEvent& event) {
  ErrorReporter::FilteredErrorReport report{.Severity = event.Severity,
                                            .Context = event.Context,
                                            .GroupingId = event.GroupingHash,
                                            .MetadataPerCategory = event.Metadata};
  for (const auto& error : event.Errors) {
    report.Failures.push_back({error.ErrorMessage, TextOf(error.Stacktrace), error.Type, error.ErrorClass});
  }
  return report;
}

std::string ToBugsnagSeverity(const std::string& severity) {
  std::string name = Engine::ToLower(severity);
  return name == ReportSeverity::Info || name == ReportSeverity::Warning ? name : ReportSeverity::Error;
}

static const std::vector<std::string> _breadcrumbTypes{
    BreadcrumbType::Navigation, BreadcrumbType::Request, BreadcrumbType::Process, BreadcrumbType::Log,
    BreadcrumbType::User,       BreadcrumbType::State,   BreadcrumbType::Error,   BreadcrumbType::Manual};

std::string ToBugsnagBreadcrumbType(const std::string& type) {
  auto found = std::ranges::find(_breadcrumbTypes, Engine::ToLower(type));
  return found == _breadcrumbTypes.end() ? BreadcrumbType::Manual : *found;
}

std::optional<std::vector<std::string>> BreadcrumbTypesOf(int32_t mask) {
  std::vector<std::string> types;
  for (size_t i = 0; i < _breadcrumbTypes.size(); ++i) {
    if (mask >> i & 1) types.push_back(_breadcrumbTypes[i]);
  }
  if (types.size() == _breadcrumbTypes.size()) return {};
  return types;
}

}  // namespace Kestrix::Bugsnag
