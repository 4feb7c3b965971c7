#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "engine/net/WebRequest.h"
#include "sdk/bugsnag/BugsnagConfig.h"
#include "sdk/bugsnag/BugsnagEvent.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Bugsnag {

// Not in an unnamed namespace, so that its name appears in a stack.
[[gnu::noinline]] void ReportTornFile(ErrorReporter::IErrorReporterApi& reporter) {
  auto cause = std::make_exception_ptr(std::out_of_range("Far"));
  reporter.ReportException(std::make_exception_ptr(Engine::FormatError("Torn", "", cause)), "reading", {{"file", "a"}});
}

namespace {

using Engine::Bridge;

// The game requests the configuration repeatedly until it is killed.
void Play(const std::string& folder, const std::string& host) {
  AddSdk();
  while (true) {
    Engine::Application app({.Assets = folder + "/Assets", .Data = folder + "/device"});
    Engine::WebRequest::Route("https://config.publisher.test", host + "/config");
    Engine::Preferences::Plain().Remove("KX.Config.LastDownload");
    app.Start();
    app.FramesUntil([] { return Engine::Preferences::Plain().Has("KX.Config.LastDownload"); });
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new Quib::KilledGame(&Play));

struct BugsnagTest : StartedSdk {
  BugsnagTest() {
    Server.Folder.Write("Assets/BuiltIn/Kestrix/BugsnagConfig.asset",
                        R"({"type": "BugsnagConfig", "_bugsnagDevAndroidApiKey": "key"})");
  }
  void Start() {
    StartedSdk::Start();
    _known = 0;
  }
  static ErrorReporter::IErrorReporterApi& Api() { return *ErrorReporter::ErrorReporterPackage::ErrorReporterApi; }
  // Returns the library's calls since this function was last called: "LeaveBreadcrumb["text",{},"log"];"
  std::string Called(const std::string& operation = "") {
    std::string called;
    auto calls = Bridge::Calls("Bugsnag.");
    for (; _known < calls.size(); ++_known) {
      std::string name = calls[_known].Name.substr(8);
      if (name.starts_with(operation)) called += name + Engine::Json::Write(calls[_known].Arguments) + ";";
    }
    return called;
  }
  // Returns Bugsnag's initial settings after a start that has downloaded this configuration.
  Engine::Any StartedWith(const std::string& bugsnag) {
    Server.SetConfiguration(R"({"error_reporter": {"bugsnag": )" + bugsnag + "}}");
    Engine::Preferences::Plain().Remove("KX.Config.LastDownload");
    Start();
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    Start();
    auto calls = Bridge::Calls("Bugsnag.Start");
    return calls.empty() ? Engine::Any() : calls[0].Arguments[0];
  }

 private:
  size_t _known = 0;
};

TEST_F(BugsnagTest, TheReporterKnowsThePlayerFromItsStart) {
  Start();
  CorePackage::CoreApi->SetProfileUserId("7");
  CorePackage::CoreApi->SetUserData("Ann", "a@b.c", "", "");
  Start();
  std::string called = Called();
  EXPECT_NE(called.find(R"(;SetUser["7","",""];AddMetadata["user","deviceToken",")"), std::string::npos) << called;
  EXPECT_NE(called.find(R"(;AddMetadata["app","sdkVersion","6.4.0"];)"), std::string::npos) << called;
  CorePackage::CoreApi->SetUserData("Ann", "a@b.c", "", "");
  EXPECT_EQ(Called(), R"(SetUser["7","","Ann"];SetUser["7","a@b.c","Ann"];)");
  CorePackage::CoreApi->SetProfileUserId("8");
  Get<DeviceTokenProvider>().DeviceTokenChanged("token");
  EXPECT_EQ(Called(), R"(SetUser["8","a@b.c","Ann"];AddMetadata["user","deviceToken","token"];)");
  Engine::Application::SetPause(true);
  EXPECT_EQ(Called(), "SetApplicationState[false];");
  EXPECT_EQ(LogText().find("a@b.c"), std::string::npos);
}

TEST_F(BugsnagTest, ReportsAndBreadcrumbsAreForwarded) {
  Start();
  Called();
  Api().Log("Game reset");
  Api().LeaveBreadcrumb({"walked", "NAVIGATION", {{"to", "home"}}});
  Api().LeaveBreadcrumb({"danced", "dance"});
  Api().SetCustomData("Environment", "stage", "test");
  Api().SetCustomData("Environment", "stage", "");
  Api().ReportError("text", "stack", "log");
  auto& experiments = *ErrorReporter::ErrorReporterPackage::ErrorReporterExperimentsApi;
  experiments.AddFeatureFlag("snow", "deep");
  experiments.ClearFeatureFlag("snow");
  experiments.ClearFeatureFlags();
  EXPECT_EQ(Called(), R"(LeaveBreadcrumb["Breadcrumb",{"message":"Game reset"},"log"];)"
                      R"(LeaveBreadcrumb["walked",{"to":"home"},"navigation"];LeaveBreadcrumb["danced",{},"manual"];)"
                      R"(AddMetadata["Environment","stage","test"];ClearMetadata["Environment","stage"];)"
                      R"(AddFeatureFlag["snow","deep"];ClearFeatureFlag["snow"];ClearFeatureFlags[];)");

  ReportTornFile(Api());
  const auto event = Bridge::Calls("Bugsnag.Notify").at(0).Arguments[0].Get<BugsnagEvent>();
  EXPECT_EQ(event.Severity + " " + event.Context, "error reading");
  EXPECT_EQ(event.Metadata.at("custom").at("file"), Engine::Any("a"));
  ASSERT_EQ(event.Errors.size(), 2u);
  EXPECT_EQ(event.Errors[0].ErrorClass + " " + event.Errors[0].ErrorMessage, "Engine::FormatError Torn");
  EXPECT_EQ(event.Errors[1].ErrorClass, "std::out_of_range");
  std::string stack;
  for (const auto& frame : event.Errors[0].Stacktrace) stack += frame.Method + "\n";
  EXPECT_TRUE(stack.starts_with("Kestrix::Bugsnag::ReportTornFile(")) << stack;

  Api().NotifyErrorReport(
      {.BeforeNotify = [](const auto& own) { own.template Get<BugsnagEvent>().GroupingHash = "torn"; }});
  EXPECT_EQ(Bridge::Calls("Bugsnag.Notify").at(1).Arguments[0].Get<BugsnagEvent>().GroupingHash, "torn");
}

TEST_F(BugsnagTest, EachReportIsCheckedBeforeItIsSent) {
  Start();
  Api().AddFilterToIgnoreReports<std::string>("report.message",
                                              [](const std::string& text) { return text == "noise"; });
  Api().AddFilterToIgnoreReports<std::string>(
      "report.stacktrace", [](const std::string& text) { return text == "at 0x1Noise::Make(noise.cpp:12)\n"; });
  Api().AddFilterToIgnoreBreadcrumbs([](const auto& breadcrumb) { return breadcrumb.Message == "secret"; });
  auto check = [](BugsnagEvent& event) {  // like the library, on another thread
    Engine::Any shared(event), response;
    std::thread([&] { response = Bridge::Raise("Bugsnag.OnErrorEvent", {shared}); }).join();
    event = shared.Get<BugsnagEvent>();
    return response.ToBool();
  };

  Api().AddFilterToIgnoreReports([](const auto& report) { return report.Context == "private"; });
  BugsnagEvent own{.Context = "private"}, noise{.Errors = {{.ErrorMessage = "noise"}}},
      crash{.Errors = {{.Stacktrace = {{"0x1", "Noise::Make", "noise.cpp", 12}}}}};
  EXPECT_FALSE(check(own));
  EXPECT_FALSE(check(noise));
  EXPECT_FALSE(check(crash));

  BugsnagEvent event{.Context = "home", .Errors = {{.ErrorMessage = "Torn"}}};
  event.Breadcrumbs = {{{"secret", "log", {{"message", "a"}}}}, {{"walked", "log", {{"message", "to the gate"}}}}};
  event.Metadata["app"]["lastLoadedScene"] = "battle";
  EXPECT_TRUE(check(event));
  EXPECT_EQ(event.Breadcrumbs[0].Message + event.Breadcrumbs[1].Message, "walked");
  EXPECT_TRUE(event.Breadcrumbs[0].Metadata.empty());
  EXPECT_EQ(event.Metadata.at("custom").at("last_breadcrumb_name"), Engine::Any("to the gate"));
  EXPECT_EQ(event.Context, "battle");

  BugsnagEvent bare;
  EXPECT_TRUE(check(bare));
  EXPECT_TRUE(bare.Metadata.empty());
}

TEST_F(BugsnagTest, TheConfigurationOfThePublisherApplies) {
  struct Case {
    const char *Configuration, *Name, *Expected;
  };
  const Case cases[] = {
      {"{}", "enabledBreadcrumbTypes", "null"},
      {R"({"bugsnag_enabled_breadcrumb_types": 9})", "enabledBreadcrumbTypes", R"(["navigation","log"])"},
      {R"({"bugsnag_enabled_breadcrumb_types": 0})", "enabledBreadcrumbTypes", "[]"},
      {R"({"bugsnag_enabled_breadcrumb_types": -1})", "enabledBreadcrumbTypes", "null"},
      {R"({"bugsnag_notify_level": " WARNING "})", "notifyLogLevel", "\"warning\""},
      {R"({"bugsnag_notify_level": "fatal"})", "notifyLogLevel", "\"exception\""},
      {R"({"bugsnag_auto_detect_anrs": false})", "detectAnrs", "false"},
      {R"({"bugsnag_auto_notify": false})", "detectAnrs", "true"},
      {R"({"bugsnag_unique_logs_time_period": 30})", "secondsPerUniqueLog", "30"},
      {R"({"bugsnag_unique_logs_time_period": 30, "bugsnag_seconds_per_unique_log": 40})", "secondsPerUniqueLog", "40"},
      {R"({"bugsnag_uncaught_exceptions_handled": false})", "reportExceptionLogsAsHandled", "false"},
      {R"({"bugsnag_max_breadcrumbs": 7})", "maximumBreadcrumbs", "7"},
      {R"({"bugsnag_max_breadcrumbs": "many"})", "maximumBreadcrumbs", "7"},
      {R"("damaged")", "maximumBreadcrumbs", "7"}};
  for (const auto& [configuration, name, expected] : cases) {
    EXPECT_EQ(Engine::Json::Write(StartedWith(configuration)[name]), expected) << configuration;
  }
  EXPECT_EQ(StartedWith("{}")["releaseStage"].ToText(), "development");
}

TEST_F(BugsnagTest, SettingsOfAnEarlierVersionAreKept) {
  StartedSdk::Start([] {
    Engine::Preferences::Plain().SetInt("KX.ErrorReporter.BugsnagUniqueLogsTimePeriod", 60);
    Engine::Preferences::Plain().SetInt("KX.ErrorReporter.BugsnagSecondsPerUniqueLog", -1);
  });
  EXPECT_EQ(Bridge::Calls("Bugsnag.Start").at(0).Arguments[0]["secondsPerUniqueLog"], Engine::Any(60));
}

TEST_F(BugsnagTest, AKilledGameKeepsConsistentSettings) {
  std::atomic<int32_t> version = 0;
  auto document = [&] {
    return Engine::Format(R"({{"error_reporter": {{"bugsnag": {{"bugsnag_max_breadcrumbs": {0},
        "bugsnag_seconds_per_unique_log": {0}}}}}}})",
                          ++version);
  };
  int64_t last = 0;
  for (int32_t kill = 0; kill < 12; ++kill) {
    Server.Serve("/config/", [&](const auto&) -> LoopbackServer::Page { return {document()}; });
    int32_t before = version;
    Quib::KilledGame::PlayAndKill(Server.Folder.Path, Server, useconds_t(500 * kill),
                                  // Waits until the previous configuration has been stored.
                                  [&] { return version >= before + 2; });
    auto fault = kill % 2 ? LoopbackServer::Fault::Closes : LoopbackServer::Fault::Stalls;
    Server.Serve("/config/", {.Body = document(), .Then = fault, .Sent = 60});
    Start();
    auto settled = Bridge::Calls("Bugsnag.Start").at(0).Arguments[0];
    EXPECT_EQ(settled["maximumBreadcrumbs"], settled["secondsPerUniqueLog"]);
    EXPECT_GE(settled["maximumBreadcrumbs"].ToInt(), last);
    last = settled["maximumBreadcrumbs"].ToInt();
    App.reset();
  }
  EXPECT_GT(last, 10);
}

TEST(KilledGameTest, AGameThatCannotStartIsNotWaitedFor) {
  LoopbackServer host;
  EXPECT_THROW(Quib::KilledGame::PlayAndKill("/dev/null", host, useconds_t(0)), std::runtime_error);
}

TEST_F(BugsnagTest, ABuildMayNameItsOwnReleaseStage) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/ErrorReporterConfig.asset",
                      R"({"type": "ErrorReporterConfig", "EnvironmentOverride": "rehearsal"})");
  EXPECT_EQ(StartedWith("{}")["releaseStage"].ToText(), "rehearsal");
}

TEST_F(BugsnagTest, OnlySampledDevicesReport) {
  EXPECT_TRUE(StartedWith(R"({"bugsnag_report_percentage": 0})").IsNone());
  EXPECT_FALSE(StartedWith("{}").IsNone());  // the old percentage is dropped with the configuration that contained it
  Server.SetConfigProperties(
      R"([{"key": "bugsnag_sampling_rate", "value": "100", "configType": "BugsnagConfig-android"}])");
  EXPECT_FALSE(StartedWith(R"({"bugsnag_report_percentage": 0})").IsNone());
  EXPECT_NE(Server.RequestsFor("/resolver/").front().Body.find("BugsnagConfig-android"), std::string::npos);
}

TEST(BugsnagConfigTest, EachPlatformHasItsOwnKeys) {
  using Engine::Platform;
  const std::tuple<Platform, const char*, const char*> cases[] = {
      {Platform::Android, "BugsnagProdAndroidApiKey", "BugsnagDevAndroidApiKey"},
      {Platform::Ios, "BugsnagProdiOSApiKey", "BugsnagDeviOSApiKey"},
      {Platform::Web, "BugsnagProdWebglApiKey", "BugsnagDevWebglApiKey"},
      {Platform::Windows, "BugsnagProdWindowsApiKey", "BugsnagDevWindowsApiKey"},
      {Platform::MacOs, "BugsnagProdMacApiKey", "BugsnagDevMacApiKey"}};
  for (const auto& [platform, production, development] : cases) {
    BugsnagConfig config;
    config.Load("", Engine::ValueMap{{production, "p"}, {development, "d"}});
    EXPECT_EQ(config.GetApiKeyForPlatform(platform, true) + config.GetApiKeyForPlatform(platform, false), "pd");
    config.Load("", Engine::ValueMap{{production, "p"}});
    EXPECT_EQ(config.GetApiKeyForPlatform(platform, false), "") << development;
  }
  EXPECT_EQ(BugsnagConfig().GetApiKeyForPlatform(Platform::Editor, true), "");
}

TEST_F(BugsnagTest, WithoutAKeyNothingIsReported) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/BugsnagConfig.asset", R"({"type": "BugsnagConfig"})");
  Start();
  Api().Log("text");
  Api().ReportException(std::make_exception_ptr(Engine::Error("Torn")));
  EXPECT_EQ(Called(), "");
}

}  // namespace
}  // namespace Kestrix::Bugsnag
