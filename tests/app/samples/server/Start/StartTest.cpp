// From the first frame to home.
#include <malloc.h>

#include <sstream>

#include "app/samples/server/GameStory.h"
#include "client/ThriftConvert.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "protocol/profile_requests.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Features/Legal/TermsOfServiceService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/BaseLoadingStep.h"
#include "tests/support/Handles.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct StartTest : StartedGame {};

TEST_F(StartTest, OnlyTheFirstStartAsksForAgreement) {
  Start();
  App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); });
  App->Frames(500);
  EXPECT_EQ(Server.Count("/authentication/v2/login"), 0);  // nothing happens before the player has agreed
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(AccountSystem::Instance().Owner(), "5f1d7c52");

  Start();
  bool wasAsked = false;
  EXPECT_TRUE(App->FramesUntil([&] {
    wasAsked |= Shows("TERMS_OF_SERVICE_POPUP") || Shows("GDPR_EUROPE_POPUP");
    return IsHome();
  }));
  EXPECT_FALSE(wasAsked);
  EXPECT_EQ(Server.Count("/authentication/v2/login"), 1);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Robin");
}

TEST_F(StartTest, LoadingTimesAreReportedToThePlatform) {
  Engine::Bridge::SetResponse("PerformanceTuner.startRecordingLoadingTime", 7);
  Start();
  ASSERT_TRUE(GoHome());
  Morvent::UIManager::Instance().ChangeState("SHOP");
  App->Frames(50);
  std::string loaded;
  const auto starts = Engine::Bridge::Calls("PerformanceTuner.startRecording");
  for (const auto& call : starts) loaded += call.Arguments.back().ToText() + " ";
  EXPECT_TRUE(loaded.starts_with("GamestateGameLoading GamestateHome ")) << loaded;  // further popups may follow
  EXPECT_TRUE(loaded.ends_with("SceneUiShop ")) << loaded;
  EXPECT_EQ(Engine::Bridge::Calls("PerformanceTuner.stopRecording").size(), starts.size());
}

// The server can identify a guest only by the data stored on the device.
TEST_F(StartTest, AGuestKeepsTheAccountIfAnyFileIsLost) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto read = [] { return AccountSystem::Instance().Owner() + AccountSystem::Instance().Name(); };
  const std::string player = read();
  for (const char* name : {"preferences.json", "protected.preferences", "protected.preferences.key"}) {
    for (const bool isDamaged : {true, false}) {
      SCOPED_TRACE(name);
      App.reset();
      const std::string file = Folder.Path + "/" + name;
      Engine::Bytes content = Engine::Files::ReadBytes(file);
      content[content.size() / 2] ^= 0x80;
      isDamaged ? Engine::Files::Write(file, content) : Engine::Files::Delete(file);
      Start();
      EXPECT_TRUE(App->FramesUntil([] { return IsHome() || Shows("TERMS_OF_SERVICE_POPUP"); }));
      EXPECT_TRUE(IsHome());
      EXPECT_EQ(read(), player);
    }
  }
}

TEST_F(StartTest, AcceptedTermsAreReportedOnce) {
  struct : Kestrix::Analytics::SilentEventApi {
    void TrackUI(const Kestrix::Analytics::UIEvent& event, const Kestrix::Analytics::Parameters&) override {
      if (event.ScreenId == "TERMS_OF_SERVICE_POPUP") Reported += event.InteractionType.Value + " ";
    }
    std::string Reported;
  } publisher;
  for (int32_t start = 0; start < 2; ++start) {
    Start();
    Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = publisher;
    ASSERT_TRUE(GoHome());
    App->Frames(50);
    EXPECT_EQ(Server.Count("/player/v1/setTermsOfServiceAcceptedInfo"), 1);
    EXPECT_EQ(publisher.Reported, "load tap ");
  }
}

TEST_F(StartTest, NewTermsAndTermsAcceptedTwoYearsAgoAreShownAgain) {
  Start();
  ASSERT_TRUE(GoHome());
  Start();
  Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(731 * 24 * 3600));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); }));
  ASSERT_TRUE(GoHome());
  const auto terms = Service<TermsOfServiceService>();
  terms->AcceptTerms("0", terms->GetAcceptedTimestamp());
  Start();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); }));
}

TEST_F(StartTest, TermsWithoutAVersionFailOnlyIfNoneWereAccepted) {
  const auto response = [](const std::string& version) {
    Client::TTermsOfServiceResponse terms;
    terms.TOfSVersion = version;
    Client::TResponseWrapper reply;
    reply.ThriftResponseData = Client::ThriftConvert::SerializeObject(terms);
    const Engine::Bytes body = Client::ThriftConvert::SerializeObject(reply);
    return LoopbackServer::Page{{body.begin(), body.end()}};
  };
  Server.Content().Serve("/tos/version", response(""));
  Start();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("LOADING_ERROR"); }));
  Server.Content().Serve("/tos/version", response("2"));
  EXPECT_TRUE(GoHome());

  Server.Content().Serve("/tos/version", response(""));  // the terms that the player has accepted are still valid
  Start();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome() || Shows("LOADING_ERROR"); }));
  EXPECT_TRUE(IsHome());
}

TEST_F(StartTest, ALongServerVersionIsTruncated) {
  std::string letters;
  for (int32_t i = 0; i < 200'000; ++i) letters += "\u00fc";
  Server.Content().Serve("/version", LoopbackServer::Page{letters});
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(QuibServiceConfiguration::Instance().BackendVersion, letters.substr(0, 200));
}

struct Reported : std::stringbuf {
  std::map<std::string, double> Times;  // by the game's clock; with a window this is real time
  std::streamsize xsputn(const char* text, std::streamsize length) override {
    Times.try_emplace(std::string(text, size_t(length)), Engine::Time::Now());
    return length;
  }
};

TEST(GameStoryTest, TheLoginDoesNotWaitForMissingServices) {
  const TestFolder folder;
  Reported reported;
  std::ostream out(&reported);
  Samples::DescribeGame(out, folder.Path);
  ASSERT_TRUE(reported.Times.contains("Robin"));
  EXPECT_LT(reported.Times["Asking for news…"], 2);
}

// If a start left something in memory, it would add up.
TEST_F(StartTest, ManyResetsInEachStepOfTheStartLeadHome) {
  Start();
  ASSERT_TRUE(GoHome());
  std::string stoppedAt;
  int32_t interruptions = 0;
  size_t memory = 0, requests = 0, files = 0, threads = 0;
  const int32_t resets = getenv("LONG_RUNS") ? 100 : 50;
  for (int32_t reset = 0; reset < resets; ++reset) {
    Reset();
    App->Frames(2);
    Morvent::MessageRouter::AddListener<LoadingStepStartedMessage>(
        [&, step = 0](const LoadingStepStartedMessage& message) mutable {
          if (step++ != reset) return;
          ++interruptions;
          stoppedAt = Engine::TypeName(typeid(*message.Step));
          Engine::RunOnMainThread(&Reset, true);
        });
    ASSERT_TRUE(GoHome()) << "reset " << reset << ", " << stoppedAt;
    const auto lines = Engine::Log::Lines();
    const auto exception = std::ranges::find(lines, Engine::Severity::Exception, &Engine::LogLine::Level);
    EXPECT_EQ(exception, lines.end()) << exception->Text << " after " << stoppedAt;
    Engine::Log::Clear();
    if (reset == 5) files = Handles::Files(), threads = Handles::Threads();
    if (reset == resets / 2) memory = mallinfo2().uordblks, requests = Server.RequestedPaths().size();
  }
  EXPECT_GE(interruptions, 15);
  // The sample server, which runs in this process, notes some 650 bytes for each request.
  EXPECT_LT(mallinfo2().uordblks, memory + 1000 * (Server.RequestedPaths().size() - requests));
  EXPECT_LT(Handles::Files(), files + 30) << "some connections stay open for the next calls";
  EXPECT_LT(Handles::Threads(), threads + 20);
}

}  // namespace
}  // namespace Quib
