#include "sdk/bugsnag/BugsnagErrorReporterService.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/device/Bridge.h"
#include "sdk/core/Packages.h"

namespace Kestrix::Bugsnag {

using ErrorReporter::BreadcrumbType;

DESCRIBE(BugsnagErrorReporterService, Engine::Object, OnErrorEvent);

void BugsnagErrorReporterService::Initialize(const Engine::ValueMap& configuration) {
  Engine::Bridge::Listen("Bugsnag", this);
  Engine::Bridge::Call("Bugsnag.Start", {configuration});
  _isInitialized = true;
  PushUser();
  PushDeviceToken();
  SetCustomData("app", "sdkVersion", Packages::VersionOf("core"));
}

void BugsnagErrorReporterService::Call(const std::string& operation, std::vector<Engine::Any> arguments) const {
  if (_isInitialized) Engine::Bridge::Call("Bugsnag." + operation, std::move(arguments));
}

// ---- Player and device

void BugsnagErrorReporterService::PushUser() const { Call("SetUser", {_userId, _email, _username}); }
void BugsnagErrorReporterService::PushDeviceToken() const {
  Call("AddMetadata", {"user", "deviceToken", _deviceToken});
}
void BugsnagErrorReporterService::SetUserId(const std::string& userId) {
  _userId = userId;
  PushUser();
}
void BugsnagErrorReporterService::SetUsername(const std::string& username) {
  _username = username;
  PushUser();
}
void BugsnagErrorReporterService::SetEmail(const std::string& email) {
  _email = email;
  PushUser();
}
void BugsnagErrorReporterService::SetDeviceToken(const std::string& deviceToken) {
  _deviceToken = deviceToken;
  PushDeviceToken();
}

void BugsnagErrorReporterService::SetCustomData(const std::string& category, const std::string& attributeName,
                                                const std::string& attributeValue) {
  if (attributeValue.empty()) return Call("ClearMetadata", {category, attributeName});
  Call("AddMetadata", {category, attributeName, attributeValue});
}
void BugsnagErrorReporterService::AddFeatureFlag(const std::string& name, const std::string& variant) {
  Call("AddFeatureFlag", {name, variant});
}
void BugsnagErrorReporterService::ClearFeatureFlag(const std::string& name) { Call("ClearFeatureFlag", {name}); }
void BugsnagErrorReporterService::ClearFeatureFlags() { Call("ClearFeatureFlags", {}); }

void BugsnagErrorReporterService::OnApplicationPause(bool paused) { Call("SetApplicationState", {!paused}); }
void BugsnagErrorReporterService::OnApplicationFocus(bool hasFocus) { Call("SetApplicationState", {hasFocus}); }

// ---- Reports

void BugsnagErrorReporterService::LeaveBreadcrumb(const ErrorReporter::Breadcrumb& breadcrumb) {
  Call("LeaveBreadcrumb", {breadcrumb.Message, breadcrumb.Metadata, ToBugsnagBreadcrumbType(breadcrumb.Type)});
}
void BugsnagErrorReporterService::Log(const std::string& message, const std::string& breadcrumb) {
  LeaveBreadcrumb({breadcrumb, BreadcrumbType::Log, {{"message", message}}});
}

void BugsnagErrorReporterService::ReportException(std::exception_ptr exception, const std::string& context,
                                                  const Engine::ValueMap& metadata) {
  NotifyErrorReport({.Exception = exception, .Context = context, .MetadataPerCategory = {{"custom", metadata}}});
}

// An exception doesn't store where it was thrown, so the report contains the stack of the code that reports it.
static std::vector<BugsnagEvent::Frame> StackOfReport() {
  std::vector<std::string> functions = Engine::StackFunctions();
  auto isReporter = [](const std::string& function) {
    return function.find("ErrorReporter::ErrorReporterApi::") != std::string::npos;
  };
  auto caller = std::find_if(functions.rbegin(), functions.rend(), isReporter).base();
  std::vector<BugsnagEvent::Frame> stack;
  for (; caller != functions.end(); ++caller) {
    if (!caller->empty()) stack.push_back({.Method = *caller});
  }
  return stack;
}

void BugsnagErrorReporterService::NotifyErrorReport(const ErrorReporter::ErrorReport& report) {
  if (!_isInitialized) return;
  BugsnagEvent event{.Severity = ToBugsnagSeverity(report.Severity),
                     .Context = report.Context,
                     .Metadata = report.MetadataPerCategory};
  for (const auto& failure : ErrorReporter::FailuresOf(report.Exception)) {
    event.Errors.push_back({failure.Class, failure.Message, failure.Type});
  }
  if (!event.Errors.empty()) event.Errors.front().Stacktrace = StackOfReport();
  const Engine::Any outgoing(std::move(event));
  if (report.BeforeNotify) report.BeforeNotify(outgoing);
  Call("Notify", {outgoing});
}

// ---- Events that the library is about to send

bool BugsnagErrorReporterService::OnErrorEvent(BugsnagEvent& event) {
  auto report = ToFilteredErrorReport(event);
  if (ReportFilteringHandler.ShouldBeFilteredOut(report)) return false;
  BlankFilteredBreadcrumbs(event);

  if (!event.Breadcrumbs.empty()) {
    std::string last = Engine::Any(event.Breadcrumbs.back().Metadata)["message"].ToText();
    if (!last.empty()) event.Metadata["custom"]["last_breadcrumb_name"] = last;
  }
  std::string scene = report.GetValue("report.metadata.app")["lastLoadedScene"].ToText();
  if (!scene.empty()) event.Context = scene;
  return true;
}

// Filtered breadcrumbs are blanked instead of removed, so that a report shows that there was something.
void BugsnagErrorReporterService::BlankFilteredBreadcrumbs(BugsnagEvent& event) const {
  for (auto& breadcrumb : event.Breadcrumbs) {
    if (!BreadcrumbFilteringHandler.ShouldBeFilteredOut(breadcrumb)) continue;
    breadcrumb.Message.clear();
    breadcrumb.Metadata.clear();
  }
}

}  // namespace Kestrix::Bugsnag
