/*
 * Starts the SDK repeatedly at chosen minutes and checks whether it uses its stored configuration
 * or requests a new one. A package registered here adds a processor that holds the price, another
 * one that throws, and a listener that counts the loads. Each call of PriceAt is a complete start,
 * and what the SDK stored outlasts it, so the calls within a test build on each other and can't be
 * reordered.
 */
#include "engine/core/DateTime.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigServiceBehaviour.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::RemoteConfig {
namespace {

struct ShopConfig : RemoteSettings {
  // The price stays 1 until a configuration contains shop/price.
  RemoteValue<int32_t> Price{this, 1, "shop/price", "Test.Price"};
};
struct BreakingConfig : RemoteSettings {
  void ProcessRemoteConfig(const Engine::Any&) override { throw Engine::Error("breaks"); }
};
int32_t _loadCount = 0;
struct Shop {
  static void Init() {
    // Added before ShopConfig: if its exception ended the processing, the price would never
    // change.
    RemoteConfigProcessors::AddRemoteConfigProcessor(KestrixServiceFactory::Make<BreakingConfig>());
    RemoteConfigProcessors::AddRemoteConfigProcessor(KestrixServiceFactory::Make<ShopConfig>());
    KestrixServiceFactory::GetService<RemoteConfigProvider>().OnRemoteConfigLoaded.Add([] { ++_loadCount; });
  }
};
const Packages::Entry<Shop> _shop(1000, "test.shop", "test shop", "1");

struct StaticConfigTest : StartedSdk {
  // Returns the price when the SDK has its configuration; with a star if it was requested from the publisher.
  std::string PriceAt(int32_t minute) {
    // The server also remembers the requests of earlier starts, so only an increase shows a new
    // one.
    size_t requestCount = Server.RequestsFor("/config/").size();
    _loadCount = 0;
    Start([&] {
      Engine::Time::SetUtc(_noon + Engine::TimeSpan::Seconds(minute * 60));
      PublisherConfig::GetConfig().StallSeconds = StallSeconds;
    });
    EXPECT_TRUE(App->FramesUntil([] { return _loadCount == 1; }));
    bool isRequested = Server.RequestsFor("/config/").size() > requestCount;
    return std::to_string(Get<ShopConfig>().Price) + (isRequested ? "*" : "");
  }
  float StallSeconds = 30;

 private:
  const Engine::DateTime _noon = Engine::DateTime::Of({2026, 1, 31, 12}, Engine::DateKind::Utc);
};

TEST_F(StaticConfigTest, AConfigurationIsUsedUntilItExpiresAlsoAfterARestart) {
  EXPECT_EQ(PriceAt(0), "1*");
  Server.SetConfiguration(R"({"shop": {"price": 5}})");
  // The first start got no configuration and so left nothing that could count as fresh: the same
  // minute leads to a request again.
  EXPECT_EQ(PriceAt(0), "5*");
  EXPECT_EQ(Get<IBrisomiPlayerPrefs>().GetString("KX.Config.LastDownload"), "01/31/2026 12:00:00");
  Server.SetConfiguration(R"({"shop": {"price": 6}, "general": {"config_freshness": 10}})");
  // The freshness of 10 applies only once its configuration has been downloaded. Minute 59 is
  // within the initial 60, and 61 is beyond it. Counted from 61, minute 70 is within 10, and 72 is
  // not.
  EXPECT_EQ(PriceAt(59), "5");
  EXPECT_EQ(PriceAt(61), "6*");
  Server.SetConfiguration(R"({"shop": {"price": 7}, "general": {"config_freshness": -5}})");
  EXPECT_EQ(PriceAt(70), "6");
  EXPECT_EQ(PriceAt(72), "7*");
  // The negative freshness is not adopted; the value is 60 again.
  EXPECT_EQ(Get<CommonRemoteConfig>().ConfigFreshness, 60);

  auto target = Server.RequestsFor("/config/").back().Target;
  EXPECT_TRUE(target.starts_with("/config/v1/")) << target;
  EXPECT_NE(target.find("/android/kestrix_sdk_config.json?time=6"), std::string::npos) << target;
  EXPECT_EQ(PriceAt(60), "7*");  // the device's clock was ahead
  Get<RemoteConfigServiceBehaviour>().ClearAll();
  Server.Remove("/config/");
  EXPECT_EQ(PriceAt(73), "1*");
}

TEST_F(StaticConfigTest, AnInvalidConfigurationIsIgnoredAndRequestedAgain) {
  Server.SetConfiguration(R"({"shop": {"price": 5}, "general": {"config_freshness": 1}})");
  EXPECT_EQ(PriceAt(0), "5*");
  // Lacks the final quote and brace. With them, the same text is accepted below, so its size is
  // not what makes it invalid.
  const std::string huge = R"({"shop": {"price": 6}, "padding": ")" + std::string(5'000'000, 'x');
  const LoopbackServer::Page damaged[] = {
      {""},
      {"<html>"},
      {R"({"shop": {"price": 6})"},
      {R"([{"shop": {"price": 6}}])"},
      {huge},
      {R"({"shop": {"price": 6}})", 500},
      {.Body = R"({"shop": {"price": 6}})", .Then = LoopbackServer::Fault::Closes, .Sent = 9}};
  for (const LoopbackServer::Page& page : damaged) {
    Server.Serve("/config/", page);
    // A star in each round shows that a failed download doesn't renew the time of the last one.
    EXPECT_EQ(PriceAt(10), "5*") << page.Body.substr(0, 40);
  }
  Server.SetConfiguration(huge + R"("})");
  EXPECT_EQ(PriceAt(10), "6*");
  // The response stops after one byte, and the start would otherwise wait for the 30 seconds set
  // above.
  StallSeconds = 0.1f;
  Server.Serve("/config/", LoopbackServer::Page{.Body = "{}", .Then = LoopbackServer::Fault::Stalls, .Sent = 1});
  EXPECT_EQ(PriceAt(20), "6*");
}

}  // namespace
}  // namespace Kestrix::RemoteConfig
