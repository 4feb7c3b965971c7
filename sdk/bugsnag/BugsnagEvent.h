#pragma once

#include "sdk/errorreporter/FilteringHandler.h"

namespace Kestrix::Bugsnag {

// A failure on its way to Bugsnag, with what came before it. Its library asks for each event whether it may be sent.
struct BugsnagEvent {
  struct Frame {
    std::string SymbolAddress, Method, File;
    int32_t LineNumber = 0;
  };
  struct Error {
    std::string ErrorClass, ErrorMessage, Type;
    std::vector<Frame> Stacktrace;
  };
  std::string Severity, Context, GroupingHash;
  std::vector<Error> Errors;
  std::vector<ErrorReporter::FilteredBreadcrumb> Breadcrumbs;
  Engine::OrderedMap<std::string, Engine::ValueMap> Metadata;
};

ErrorReporter::FilteredErrorReport ToFilteredErrorReport(const BugsnagEvent& event);

// What Bugsnag knows of the names that others give; for any other name "error" and "manual".
std::string ToBugsnagSeverity(const std::string& severity);
std::string ToBugsnagBreadcrumbType(const std::string& type);
std::optional<std::vector<std::string>> BreadcrumbTypesOf(int32_t mask);  // a bit each; none: no type is left out

}  // namespace Kestrix::Bugsnag
