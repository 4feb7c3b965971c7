/*
 * Exercises the simulated publisher with requests of its own, so that other tests can rely on its
 * answers. The fixture connects the server and starts an application with the server's settings;
 * Post sends a request and runs frames until the reply has arrived. One test posts the same packed
 * batch under changing responses and compares what the server kept, the other reads back a
 * configuration it has just set.
 */
#include "tests/support/Publisher.h"

#include <gtest/gtest.h>

#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix {
namespace {

struct PublisherTest : testing::Test {
  PublisherTest() : App(Server.Settings()) {
    Server.Connect();
    App.Start();
  }
  Engine::WebReply Post(const std::string& url, const std::string& body = "") {
    Engine::WebRequest request("POST", url);
    request.Body.assign(body.begin(), body.end());
    auto operation = request.Send();
    EXPECT_TRUE(App.FramesUntil([&] { return operation.IsDone(); }));
    return request.Reply();
  }
  // App is built from Server.Settings(), so Server has to be declared first. It is then also
  // destroyed last, after the application that uses it.
  Publisher Server;
  Engine::Application App;
};

// Returns [token, session, sequence, build, [[time, priority, type, name, index of the repeated event, parameters,
// id]], …]
std::string Batch() {
  using Parameters = std::map<std::string, int>;
  std::ostringstream packed;
  msgpack::packer pack(packed);
  pack.pack_array(7).pack("token").pack("session").pack(3).pack(0).pack_array(2);
  pack.pack_array(7).pack(1'700'000'000'000).pack(2).pack(0).pack("level_up").pack(0);
  pack.pack(Parameters{{"level", 5}, {"xp", 10}}).pack("first");
  // With nil as the name and 0 as the index, this event takes its name from event 0 and packs only
  // the parameter that differs.
  pack.pack_array(7).pack(1'700'000'000'001).pack(2).pack(0).pack_nil().pack(0);
  pack.pack(Parameters{{"level", 6}}).pack("second");
  pack.pack("client").pack(std::map<std::string, std::string>{{"tenant", "Ann"}});
  return packed.str();
}

TEST_F(PublisherTest, TheSimulatedCollectorIgnoresRepeatsAndCompletesEvents) {
  std::string events = "https://test-key." + PublisherConfig::GetConfig().CollectorEventsHost + "/event";
  Server.SetCollectorResponse(503);
  EXPECT_EQ(Post(events, Batch()).Status, 503);
  Server.SetCollectorResponse(200, LoopbackServer::Fault::Closes);
  EXPECT_NE(Post(events, Batch()).Result, Engine::WebResult::Success);
  Server.SetCollectorResponse(200);
  EXPECT_EQ(Post(events, Batch()).Result, Engine::WebResult::Success);
  EXPECT_EQ(Server.BatchCount(), 2);
  auto levels = Server.Events("level_up");
  ASSERT_EQ(levels.size(), 2u);
  // The second event was sent without xp: its 10 is completed from the first event, while its own
  // level 6 replaces the 5.
  EXPECT_EQ(levels[1].Parameters, (Engine::ValueMap{{"level", int64_t(6)}, {"xp", int64_t(10)}}));
  EXPECT_EQ(levels[1].UserId + levels[1].Id, "Annsecond");
}

TEST_F(PublisherTest, TheSdkReadsItsAddressesFromTheAssetsOfTheBuild) {
  EXPECT_EQ(CommonConfig::GetApiKey(), Publisher::ApiKey);
  Server.SetConfiguration(R"({"general": {}})");
  EXPECT_EQ(Post(PublisherConfig::GetConfig().RemoteConfigUrl + "/v1/app/android/x.json").Text(), R"({"general": {}})");
  EXPECT_EQ(Server.RequestsFor("/config/v1/app/").size(), 1u);  // the SDK also requests its own
}

}  // namespace
}  // namespace Kestrix
