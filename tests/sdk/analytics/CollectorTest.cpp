#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsDiagnosticsApi.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/EventBatch.h"
#include "sdk/analytics/EventBatchRepository.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "tests/support/FullDisk.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

using Fault = LoopbackServer::Fault;

struct CollectorTest : StartedSdk {
  void SetUp() override {
    Server.Folder.Write("Assets/BuiltIn/Kestrix/AnalyticsConfig.asset",
                        R"({"type": "AnalyticsConfig", "_registerAlternativeUrls": ["nowhere"],
                            "_eventsAlternativeUrls": ["https://other.test/event", "https://third.test/event"]})");
  }
  void StartWithAlternatives() {
    Start([this] {
      for (const char* host : {"other", "third"}) {
        Engine::WebRequest::Route("https://" + std::string(host) + ".test", Server.Address() + "/" + host);
      }
    });
  }
  void Listen() {  // leaves out the events that the start itself tracks
    EXPECT_TRUE(App->FramesUntil([] { return !AnalyticsPackage::AnalyticsApi->GetDeviceToken().empty(); }));
    Send("started");
    EXPECT_TRUE(App->FramesUntil([&] { return Repository().PersistedBatches().empty(); }));
    auto& diagnostics = *AnalyticsPackage::AnalyticsDiagnosticsApi;
    auto nameOf = [](const std::string& url) { return url.substr(8, 5); };
    diagnostics.OnEventsEndpointSuccess.Add([=, this](const HalvorResult& result) { Received += nameOf(result.Url); });
    diagnostics.OnEventsEndpointError.Add(
        [=, this](const HalvorError& error) { Received += nameOf(error.Url) + " " + error.Error + "\n"; });
    diagnostics.OnEventsFinished.Add([this](bool isSent) { Received += isSent ? " took it" : "nobody took it"; });
  }
  EventBatchRepository& Repository() { return Get<EventBatchRepository>(); }
  std::string Send(const std::string& name = "sent") {
    Received = "";
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent(name);
    IsSent.reset();
    AnalyticsPackage::AnalyticsApi->Flush([this](bool isSent) { IsSent = isSent; });
    EXPECT_TRUE(App->FramesUntil([this] { return IsSent.has_value(); }, 100'000));
    return std::exchange(Received, "");
  }
  std::string Received;
  std::optional<bool> IsSent;
};

TEST_F(CollectorTest, TheDeviceIsRegisteredWithItsIdsAndKeepsItsToken) {
  Start();
  EXPECT_TRUE(App->FramesUntil([] { return !AnalyticsPackage::AnalyticsApi->GetDeviceToken().empty(); }));
  auto registered = Server.Registered();
  EXPECT_EQ(registered.at("sys.google_advertising_id").ToText() + registered.at("sys.app_set_id").ToText(),
            "test-ad-idtest-app-set-id");
  EXPECT_EQ(registered.at("sys.client_generated_id").ToText(), AnalyticsPackage::AnalyticsApi->GetClientID());
  EXPECT_TRUE(Server.RequestsFor("/collector/register")[0].Headers.find("x-kestrix-halvor-auth: test-key") !=
              std::string::npos);
  std::string clientId = AnalyticsPackage::AnalyticsApi->GetClientID();
  Server.SetCollectorResponse(503);
  Start();
  EXPECT_EQ(AnalyticsPackage::AnalyticsApi->GetDeviceToken(), Publisher::DeviceToken);
  EXPECT_EQ(AnalyticsPackage::AnalyticsApi->GetClientID(), clientId);
  EXPECT_EQ(LogText().find(Publisher::DeviceToken), std::string::npos);
}

TEST_F(CollectorTest, ARefusedBatchGoesToTheNextEndpointWhichIsThenPreferred) {
  StartWithAlternatives();
  Listen();
  using Page = LoopbackServer::Page;
  Server.Serve("/other/event", Page{std::string("\x92\xc2\xa4"
                                                "full"),
                                    500});
  Server.Serve("/third/event", Page{"\x92\xc3\xc0"});
  Server.SetCollectorResponse(413);
  std::string busy;
  for (int32_t i = 0; i < 6; ++i) busy += "other Error sending batch: full | RETRY\n";
  EXPECT_EQ(Send(), "test- Error sending batch: 413 | NO RETRY\n" + busy + "third took it");
  EXPECT_EQ(Send(), "third took it");
  StartWithAlternatives();
  Listen();
  EXPECT_EQ(Send(), "third took it");

  Server.Serve("/third/event", Page{""});
  EXPECT_TRUE(Send().starts_with("third Error sending batch: This isn't MessagePack data"));
  Server.Serve("/third/event", Page{"", 503});
  EXPECT_TRUE(Send().starts_with("third Error sending batch: (503) | RETRY"));
}

TEST_F(CollectorTest, AnInvalidCollectorAddressIsLoggedWithoutItsKey) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/PublisherConfig.asset",
                      R"({"type": "PublisherConfig", "CollectorEventsHost": "no host"})");
  Start();
  EXPECT_NE(LogText().find("Invalid URL of the collector: the default one"), std::string::npos);
  EXPECT_NE(LogText().find("Invalid URL of the collector: nowhere"), std::string::npos);
  EXPECT_EQ(LogText().find(Publisher::ApiKey), std::string::npos);
}

TEST_F(CollectorTest, EventsAreStoredUntilThereIsAToken) {
  Server.SetCollectorResponse(401);
  Start();
  AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("early");
  Engine::Application::SetPause(true);
  EXPECT_EQ(Repository().PersistedPartialBatches().size(), 1u);
  Server.Folder.Write("device/data/damaged.batchPartial", "?");
  Server.SetCollectorResponse(200);
  Start();
  EXPECT_TRUE(App->FramesUntil([&] { return !Server.Events("early").empty(); }));
  EXPECT_EQ(Server.Events("early")[0].DeviceToken, Publisher::DeviceToken);
  EXPECT_TRUE(App->FramesUntil([&] { return Repository().PersistedPartialBatches().empty(); }));
}

TEST_F(CollectorTest, ABatchStaysWithinItsLimitAfterTheTokenIsAdded) {
  Server.SetCollectorResponse(401);
  Start();
  for (size_t length = 102'000; length < 102'400; length += 8) {
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("large", {{"text", std::string(length, 'x')}});
  }
  Engine::Application::SetPause(true);
  Server.SetCollectorResponse(200);
  Start();
  EXPECT_TRUE(
      App->FramesUntil([&] { return !Server.Events("large").empty() && Repository().PersistedBatches().empty(); }));
  for (const auto& request : Server.RequestsFor("/collector/event")) {
    EXPECT_LE(request.Body.size(), size_t(EventBatch::MaxBatchSize));
  }
}

TEST_F(CollectorTest, UnsentEventsAreStoredAndSentAfterResuming) {
  Start();
  auto& reachability = Get<NetworkReachabilityProvider>().Reachability;
  const std::pair<std::function<void()>, std::function<void()>> outages[] = {
      {[] { AnalyticsPackage::AnalyticsApi->Stop(); }, [] { AnalyticsPackage::AnalyticsApi->Start(); }},
      {[&] { reachability.Set(Engine::Reachability::None); },
       [&] { reachability.Set(Engine::Reachability::Carrier); }}};
  Listen();
  for (size_t i = 0; i < 2; ++i) {
    outages[i].first();
    Send();
    EXPECT_EQ(IsSent, false);
    for (const std::string& id : Repository().PersistedBatches()) {
      auto stored = Repository().Get(id);
      if (stored.empty()) continue;  // the worker has merged its events into a larger batch
      EXPECT_EQ(EventBatch::Deserialize(stored).DeviceToken, "");  // the token is a secret
    }
    outages[i].second();
    Engine::Application::SetPause(true);
    Engine::Application::SetPause(false);
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Events("sent").size() == i + 1; }));
  }
  EXPECT_TRUE(App->FramesUntil([&] { return Repository().PersistedBatches().empty(); }));
}

TEST_F(CollectorTest, EventsAreSentAtOnceIfTheDiskIsFull) {
  Start();
  Listen();
  {
    FullDisk full;
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("kept");
    Engine::Application::SetPause(true);
    EXPECT_EQ(Repository().PersistedBatches().size(), 0u);
  }
  Engine::Application::SetPause(false);
  EXPECT_TRUE(App->FramesUntil([&] { return !Server.Events("kept").empty(); }));
}

TEST_F(CollectorTest, AnEmulatorIsReportedOnce) {
  Start();
  App->FramesUntil([] { return !AnalyticsPackage::AnalyticsApi->GetDeviceToken().empty(); });
  Engine::Bridge::Raise("com.kestrix.engine.ICoreAndroidMessage.onEmulatorCheckNative", {true});
  App->FramesUntil([&] { return !Server.Events("core.session_context").empty(); }, 10'000);
  auto reported = Server.Events("core.session_context");
  ASSERT_EQ(reported.size(), 1u);
  EXPECT_TRUE(reported[0].Parameters.at("is_emulator").ToBool());
  EXPECT_EQ(reported[0].Parameters.at("context").ToText(), R"("target_URL":"default")");
}

TEST_F(CollectorTest, UnreachableAndBlockedHostNamesAreDetected) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/AnalyticsConfig.asset",
                      R"({"type": "AnalyticsConfig", "_eventsAlternativeUrls": ["https://localhost/event"]})");
  Start();
  std::vector<HalvorDiagnosticsResult> results;
  AnalyticsPackage::AnalyticsDiagnosticsApi->PerformHalvorDiagnostics([&](const auto& found) { results = found; });
  EXPECT_TRUE(App->FramesUntil([&] { return !results.empty(); }));
  ASSERT_EQ(results.size(), 3u);
  EXPECT_EQ(results[0].Domain, "test-key.register.publisher.test");
  EXPECT_FALSE(results[0].IsSuccess);
  EXPECT_EQ(results[2].Message, "Blocking IP address 127.0.0.1 detected.");
}

}  // namespace
}  // namespace Kestrix::Analytics
