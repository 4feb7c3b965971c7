#pragma once

#include "sdk/errorreporter/FilteringHandler.h"

namespace Kestrix::Bugsnag {

// An error that is about to be sent to Bugsnag, with the breadcrumbs before it. The library asks for each event whether
// it may be sent.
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

// Return the name if Bugsnag knows it, otherwise "error" or "manual".
std::string ToBugsnagSeverity(const std::string& severity);
std::string ToBugsnagBreadcrumbType(const std::string& type);
std::optional<std::vector<std::string>> BreadcrumbTypesOf(int32_t mask);  // one bit each; no value: all types

}  // namespace Kestrix::Bugsnag
