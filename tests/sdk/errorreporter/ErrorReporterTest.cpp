#include <csignal>
#include <deque>
#include <thread>

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "sdk/errorreporter/ErrorReporterService.h"
#include "sdk/errorreporter/ForcedCrashManager.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::ErrorReporter {
namespace {

using Filter = ErrorReporterServiceFilter;

// Records its calls under its name.
struct RecordingService : Engine::Object, IErrorReporterService {
  RecordingService(std::string name, std::string& received) : _name(std::move(name)), _received(received) {}
  std::string Name() const override { return _name; }
  void SetUserId(const std::string& id) override {
    Note("id " + id);
    if (id == "breaks") throw Engine::Error("The service is not there.");
  }
  void SetUsername(const std::string& name) override { Note("name " + name); }
  void SetEmail(const std::string& email) override { Note("mail " + email); }
  void SetDeviceToken(const std::string& token) override { Note("token " + token); }
  void Log(const std::string& message, const std::string& breadcrumb) override {
    Note(breadcrumb + "/" + message);
    if (message == "breaks") throw Engine::Error("The service is not there.");
  }

 private:
  void Note(const std::string& text) { _received += _name + ":" + text + ";"; }
  std::string _name;
  std::string& _received;
};

struct RecordingLogger : ErrorReporterLogger {
  void Log(const std::string& message) override { Lines += message.substr(0, message.find('\n')) + "\n"; }
  void LogWarning(const std::string& message) override { Warnings += message.substr(0, message.find('\n')) + "\n"; }
  std::string TakeLines() { return std::exchange(Lines, ""); }
  std::string Lines, Warnings;
};

struct ErrorReporterTest : StartedSdk {
  // Without a service, as on a device that isn't selected for error reports.
  void Start() {
    StartedSdk::Start([this] {
      Engine::Preferences::Plain().SetInt("KX.ErrorReporter.BugsnagReportPercentage", 0);
      KestrixServiceFactory::Register<ErrorReporterLogger>(Logger);
    });
  }
  static IErrorReporterApi& Api() { return *ErrorReporterPackage::ErrorReporterApi; }
  static IErrorReporterServiceRegistry& Registry() { return *ErrorReporterPackage::ErrorReporterServiceRegistry; }
  RecordingLogger Logger;
  std::string Received;
};

TEST_F(ErrorReporterTest, AReportReachesOnlyTheChosenServices) {
  Start();
  RecordingService first("First", Received), second("second", Received), twin(" FIRST ", Received);
  for (RecordingService* service : {&first, &second, &twin}) Registry().RegisterErrorReporterService(service);
  EXPECT_EQ(Logger.Warnings, "An Error Reporter Service named first was already registered.\n");

  const std::pair<Filter, std::string> cases[] = {
      {{}, "First"},
      {Filter::ForAllServices(), "First second"},
      {Filter::ForServicesIncludingDefault({" SECOND "}), "First second"},
      {Filter::ForServicesExcludingDefault({"second"}), "second"},
      {Filter::ForServicesExcludingDefault({"second", "nobody's", "first"}), "second First"}};
  for (const auto& [filter, expected] : cases) {
    Received.clear();
    Api().Log("breaks", "Breadcrumb", filter);  // a service that throws must not affect the next one or the caller
    std::string reached;
    for (size_t at = 0; (at = Received.find(":Breadcrumb/breaks;")) != std::string::npos; Received.erase(0, at + 19)) {
      reached += (reached.empty() ? "" : " ") + Received.substr(0, at);
    }
    EXPECT_EQ(reached, expected);
  }

  Registry().SetDefaultErrorReporterService("nobody's");
  Registry().SetDefaultErrorReporterService("Second");
  Api().Log("text");
  EXPECT_EQ(Received, "second:Breadcrumb/text;");
  EXPECT_THROW(Registry().SetDefaultErrorReporterService(" "), Engine::ArgumentError);
}

TEST_F(ErrorReporterTest, EachServiceKnowsTheCurrentPlayer) {
  Start();
  CorePackage::CoreApi->SetProfileUserId("7");
  CorePackage::CoreApi->SetUserData("Ann", "a@b.c", "", "");
  RecordingService service("s", Received);
  Registry().RegisterErrorReporterService(service);
  EXPECT_TRUE(Received.starts_with("s:name Ann;s:mail a@b.c;s:id 7;s:token ")) << Received;

  Received.clear();
  CorePackage::CoreApi->SetProfileUserId("8");
  CorePackage::CoreApi->SetUserData("Bob", "", "", "");
  Get<DeviceTokenProvider>().DeviceTokenChanged("t");
  EXPECT_EQ(Received, "s:id 8;s:name Bob;s:mail ;s:token t;");

  RecordingService next("next", Received);
  Registry().RegisterErrorReporterService(next);
  Received.clear();
  CorePackage::CoreApi->SetProfileUserId("breaks");
  EXPECT_EQ(Received, "s:id breaks;next:id breaks;");
}

TEST_F(ErrorReporterTest, AnyThreadMayReportWhileFiltersAndServicesChange) {
  struct SilentService : Engine::Object, IErrorReporterService {
    std::string Name() const override { return std::to_string(uintptr_t(this)); }
  };
  struct CountingService : Engine::Object, IErrorReporterService {
    std::string Name() const override { return "counting"; }
    void Log(const std::string& message, const std::string&) override {
      if (!BreadcrumbFilteringHandler.ShouldBeFilteredOut({{message}, {}})) ++Logged;
    }
    std::atomic<int32_t> Logged = 0;
  } counting;
  Start();
  RecordingService service("s", Received);
  Registry().RegisterErrorReporterService(service);
  Registry().RegisterErrorReporterService(counting);
  std::vector<std::thread> threads;
  for (const char* key : {"breadcrumb.message", "breadcrumb.type"}) {
    threads.emplace_back([key] {
      const auto filter = Filter::ForServicesExcludingDefault({"counting"});
      auto isNoise = [](const std::string& text) { return text == "noise"; };
      for (int32_t i = 0; i < 3000; ++i) {
        Api().AddFilterToIgnoreBreadcrumbs<std::string>(key, isNoise, filter);
        Api().Log("text", "", filter);
        Api().RemoveAllFiltersToIgnoreBreadcrumbs(key, filter);
      }
    });
  }
  std::deque<SilentService> others(1000);
  for (SilentService& other : others) Registry().RegisterErrorReporterService(other);
  for (int32_t i = 0; i < 50; ++i) CorePackage::CoreApi->SetUserData(std::to_string(i), "", "", "");
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(counting.Logged, 6000);
  EXPECT_TRUE(Received.ends_with("s:name 49;s:mail ;"));
}

TEST_F(ErrorReporterTest, WithoutAServiceReportsAreLoggedButNotThePlayer) {
  Start();
  CorePackage::CoreApi->SetProfileUserId("secret-id");
  auto error = std::make_exception_ptr(Engine::FormatError("Torn"));
  Logger.TakeLines();
  Api().Log("text");
  Api().LeaveBreadcrumb({"walked"});
  Api().ReportException(error, "reading", {{"owner", "secret-id"}});
  Api().NotifyErrorReport({.Exception = error});
  Api().ReportError("It rains", "at home", "log");
  Api().SetCustomData("USER", "PlayerID", "secret-id");
  ErrorReporterPackage::ErrorReporterExperimentsApi->AddFeatureFlag("snow", "deep");
  EXPECT_EQ(Logger.TakeLines(),
            "Log(text, Breadcrumb)\n"
            "LeaveBreadcrumb(walked)\n"
            "ReportException(FormatError: Torn, reading)\n"
            "NotifyExceptionReport(FormatError: Torn)\n"
            "ReportError(It rains, at home, log)\n"
            "SetCustomData(USER, PlayerID, ***)\n"
            "Add Feature Flag snow variant deep\n");

  RecordingService service("s", Received);
  Registry().RegisterErrorReporterService(service);
  Api().Log("text");
  EXPECT_EQ(Logger.Lines, "");
}

TEST_F(ErrorReporterTest, FilteredReportsAreNotSent) {
  Start();
  Api().AddFilterToIgnoreBreadcrumbs([](const FilteredBreadcrumb& breadcrumb) -> bool {
    if (breadcrumb.Message == "odd") throw Engine::Error("I don't know");
    return breadcrumb.Message == "noise";
  });
  Api().AddFilterToIgnoreBreadcrumbs<std::string>("breadcrumb.type",
                                                  [](const std::string& type) { return type == "log"; });
  Api().AddFilterToIgnoreBreadcrumbs<int32_t>("breadcrumb.message", [](const int32_t&) { return true; });
  Api().AddFilterToIgnoreBreadcrumbs("breadcrumb.colour", [](const Engine::Any&) { return true; });
  Api().AddFilterToIgnoreReports<std::string>("event.class",
                                              [](const std::string& name) { return name == "Engine::FormatError"; });
  Logger.TakeLines();
  for (const char* message : {"odd", "noise", "even"}) Api().LeaveBreadcrumb({message});
  Api().Log("text");
  Api().ReportException(std::make_exception_ptr(Engine::FormatError("Torn")));
  Api().ReportException(std::make_exception_ptr(std::runtime_error("Lost")));
  EXPECT_EQ(Logger.TakeLines(),
            "LeaveBreadcrumb(odd)\nLeaveBreadcrumb(even)\nReportException(runtime_error: Lost, )\n");
  EXPECT_NE(Logger.Warnings.find("Failed filtering for breadcrumb.colour. No filter will be applied."),
            std::string::npos);

  Api().RemoveAllFiltersToIgnoreBreadcrumbs("breadcrumb.type");
  Api().RemoveAllFiltersToIgnoreReports("event.class");
  Api().LeaveBreadcrumb({"noise"});
  Api().Log("text");
  Api().ReportException(std::make_exception_ptr(Engine::FormatError("Torn")));
  EXPECT_EQ(Logger.TakeLines(), "Log(text, Breadcrumb)\nReportException(FormatError: Torn, )\n");
}

TEST(FilteredErrorReportTest, FiltersReadTheValuesOfAReportByName) {
  const FilteredErrorReport report{.Severity = "warning",
                                   .Context = "home",
                                   .GroupingId = "g",
                                   .Failures = FailuresOf(std::make_exception_ptr(Engine::FormatError(
                                       "Torn", "", std::make_exception_ptr(std::out_of_range("Far"))))),
                                   .MetadataPerCategory = {{"events", {{"open", 3}}}}};
  const std::pair<const char*, const char*> cases[] = {
      {"report.message", "\"Torn\""},           {"event.message", "\"Torn\""},
      {"report.messages", R"(["Torn","Far"])"}, {"report.classes", R"(["Engine::FormatError","std::out_of_range"])"},
      {"report.severity", "\"warning\""},       {"report.context", "\"home\""},
      {"report.groupingid", "\"g\""},           {"event.metadata.events", R"({"open":3})"},
      {"report.metadata.other", "{}"}};
  for (const auto& [key, expected] : cases) EXPECT_EQ(Engine::Json::Write(report.GetValue(key)), expected) << key;
  EXPECT_TRUE(FilteredErrorReport().GetValue("report.message").IsNone());
  EXPECT_THROW(report.GetValue("report.Message"), Engine::KeyNotFoundError);
}

TEST_F(ErrorReporterTest, AForcedCrashEndsTheProcess) {
  StartedSdk::Start();
  auto& crashes = *ErrorReporterPackage::ForcedCrashManager;
  EXPECT_THROW(crashes.TriggerAndroidRuntimeException(), Engine::NotSupportedError);
  EXPECT_THROW(crashes.TriggerAndroidOutOfRangeException(), Engine::NotSupportedError);
  auto crash = [&] {
    signal(SIGSEGV, SIG_DFL);  // builds with sanitizers have their own handler
    crashes.TriggerNativeCrash();
  };
  EXPECT_EXIT(crash(), testing::KilledBySignal(SIGSEGV), "");

  AndroidForcedCrashManager android;  // this crashes the device's native layer, not this process
  android.TriggerNativeCrash();
  android.TriggerAndroidRuntimeException();
  android.TriggerAndroidOutOfRangeException();
  std::string requested;
  const std::string manager = "com.brisomi.sdk.errorreporter.ForcedCrashNativeManager.";
  for (const auto& call : Engine::Bridge::Calls(manager)) requested += call.Name.substr(manager.size()) + " ";
  EXPECT_EQ(requested, "ScheduleNativeCrash TriggerRuntimeException TriggerOutOfRangeException ");
}

}  // namespace
}  // namespace Kestrix::ErrorReporter
