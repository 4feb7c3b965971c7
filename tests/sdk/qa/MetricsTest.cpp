// Tests the results of a run on a test farm: measurements over several launches, and a summary of its tests.
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "sdk/qa/AutomationConfigProvider.h"
#include "sdk/qa/Metrics.h"
#include "sdk/qa/TestResults.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Pandrel {

using Samples = std::vector<float>;

// Drives one MetricsManager through several simulated launches. Launch replaces the application
// but keeps the data folder, so samples stored in one launch are there for the next, and a fake
// server notes each request in Sent and the decoded body in Received. Upload starts the upload
// routine and runs the frames that it needs, so Launch has to come first. The last test leaves the
// server aside and compares the text file of the summary publisher.
struct MetricsTest : testing::Test {
  MetricsTest() { Folder.Write("BuiltIn/Glimmet Settings.asset", R"({ "type": "PandrelSettings" })"); }
  void Launch(const std::string& run, std::vector<std::string> arguments = {}) {
    App.reset();
    App.emplace(Engine::ApplicationSettings{
        .Assets = Folder.Path, .Data = Folder.Path + "/device", .CommandLine = std::move(arguments)});
    App->Start();
    // Only the run number gets an answer, and other extras yield an empty value. The run is
    // captured by value because the responder is called after Launch has returned.
    Engine::Bridge::SetResponder("Activity.getIntent.getStringExtra", [run](const Engine::BridgeCall& call) {
      return call.Arguments[0].ToText() == "automationRunNumber" ? Engine::Any(run) : Engine::Any();
    });
    AutomationConfigProvider::SetActiveProvider(
        Engine::Owned<IAutomationConfigProvider>(new MobileAutomationConfigProvider()));
    // The request is noted before the reply is chosen, so a refused upload can be examined too.
    // Sent grows over the whole test, while Received holds only the latest body.
    Engine::WebRequest::SetServer([this](const Engine::WebRequest& request) {
      Sent.push_back(request.Method + " " + request.Url + " " + request.Headers.at("Content-Type"));
      Received = Engine::Json::Read<PandrelRunMetricSet>(std::string(request.Body.begin(), request.Body.end()));
      // The flag is read at each request, so a test can change it after Launch.
      return IsRefusing ? Engine::WebReply{.Result = Engine::WebResult::ProtocolError, .Status = 500, .Error = "full"}
                        : Engine::WebReply{};
    });
  }
  static std::shared_ptr<PandrelRunMetricSet> Measured(Samples times, Samples values, const std::string& name = "fps") {
    auto set = std::make_shared<PandrelRunMetricSet>();
    set->metricName = name;
    set->sampleTimes = std::move(times);
    set->sampleValues = std::move(values);
    return set;
  }
  void Upload(const std::shared_ptr<PandrelRunMetricSet>& set) {
    Engine::Routines::Start(Manager->UploadMetrics(set));
    App->Frames(5);
  }
  TestFolder Folder;
  std::optional<Engine::Application> App;
  Engine::Owned<MetricsManager> Manager = Engine::MakeOwned<MetricsManager>();
  std::vector<std::string> Sent;
  PandrelRunMetricSet Received;
  bool IsRefusing = false;
};

TEST_F(MetricsTest, MetricsOfLaterLaunchesAreAppended) {
  Launch("1");
  IsRefusing = true;
  // The final sample with time 0 is an unused slot and is dropped, while the value 0 at time 4 is
  // a real measurement and stays. The refused samples must still be stored, as the next launch
  // builds on them.
  Upload(Measured({2, 4, 5.5f, 0}, {30, 0, 31, 0}));
  EXPECT_EQ(Engine::Log::Lines().back().Text, "PANDREL: Failed to upload metrics due to [full]");
  EXPECT_EQ(Sent, std::vector<std::string>{"PUT https://qa.publisher.example/runs/metrics application/json"});

  Launch("2");
  IsRefusing = false;
  const auto second = Measured({1, 2}, {29, 28});
  // Uploading the same set twice must not append or shift it twice. The new times 1 and 2 move by
  // 6.5, which is one more than the last stored time 5.5, and become 7.5 and 8.5.
  for (int32_t time = 0; time < 2; ++time) {
    Upload(second);
    EXPECT_EQ(Received.sampleTimes, (Samples{2, 4, 5.5f, 7.5f, 8.5f}));
    EXPECT_EQ(Received.sampleValues, (Samples{30, 0, 31, 29, 28}));
  }
  EXPECT_EQ(Engine::Log::Lines().back().Text,
            "PANDREL: Uploaded metrics set [MetricsSet metricName=fps runId= clientId= #sampleTimes= 5 "
            "#sampleValues=5]");
  // A metric with another name does not continue the stored "fps" samples, so its time stays 1.
  Upload(Measured({1}, {512}, "memory"));
  EXPECT_EQ(Received.sampleTimes, Samples{1});
}

TEST_F(MetricsTest, MetricsStartAgainIfTheStoredOnesDoNotFit) {
  Launch("1");
  Upload(Measured({3}, {30}));
  // The run number falls from 1 to 0, so the stored sample at time 3 is not continued.
  Launch("0");
  Upload(Measured({1}, {29}));
  EXPECT_EQ(Received.sampleTimes, Samples{1});
  Launch("2");
  // The text ends inside the array and cannot be parsed. The upload must then begin a new set
  // instead of failing.
  Engine::Files::Write(Engine::Device().DataFolder + "/PandrelMetricSet.dat", "{ \"sampleTimes\": [1,");
  Upload(Measured({2}, {28}));
  EXPECT_EQ(Received.sampleTimes, Samples{2});
}

TEST_F(MetricsTest, ASummaryHasALineForEachTest) {
  const std::vector<TestResultSummary> summaries = {
      {.TestName = "Start"},
      {.TestName = "Login", .NumberOfSuccesses = 3, .NumberOfFailures = 1, .ParentName = "Start"},
      {.TestName = "Bank", .NumberOfFailures = 2, .SummaryMessage = "No crate", .ParentName = "Start"}};
  // Each call uses a new publisher. PublishSuccess supplies the path of the XML result, from which
  // the second Finish derives result.txt beside it.
  const auto publish = [&] {
    SessionSummaryPublisher publisher;
    publisher.Finish(summaries, {});  // writes nothing, since there is no file name yet
    publisher.PublishSuccess("Login", 1, Folder.Path + "/result.xml", {}, "");
    publisher.Finish(summaries, {});
  };
  const std::string file = Folder.Path + "/result.txt";
  Launch("1", {"game", "-runTests"});
  publish();
  EXPECT_FALSE(Engine::Files::Exists(file));
  TestResultsPublisher::ForceWrite = true;
  publish();
  // Children are indented by one tab below their parent and messages by two. Login has 3 successes
  // out of 4, hence 75 %, and Start has no results at all, which counts as 100 % and avoids a
  // division by zero.
  EXPECT_EQ(Engine::Files::ReadText(file),
            "Start 0/0 (100 %) passed\n\tLogin 3/4 (75 %) passed\n\tBank 0/2 (0 %) passed\n\t\tNo crate\n");
}

}  // namespace Kestrix::Pandrel
