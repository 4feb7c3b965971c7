// The permission to subscribe to a private channel.
#include "app/samples/server/RealtimeService.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "tests/engine/net/NetTest.h"

namespace Quib::Samples {

struct AdmissionTest : NetTest {
  RealtimeService Service;
  Engine::WebSocket Line;
  Engine::Any Received;

  AdmissionTest() {
    Engine::WebRequest::Route("ws://x", Service.Address());
    Line.Received.Add([this](const std::string& text) { Received = Engine::Json::Parse(text); });
    Line.Connect("ws://x");
  }
  std::string Receive() {
    EXPECT_TRUE(Until([this] { return !Received["event"].ToText().empty(); }));
    return std::exchange(Received, {})["event"].ToText();
  }
  std::string Subscribe(const std::string& channel, const std::string& member, const std::string& admission) {
    const std::string facts = Engine::Json::Write(Engine::ValueMap{{"user_id", member}});
    Line.Send(Engine::Json::Write(Engine::ValueMap{
        {"event", "pusher:subscribe"},
        {"data", Engine::ValueMap{{"channel", channel}, {"auth", admission}, {"channel_data", facts}}}}));
    return Receive();
  }
};

TEST_F(AdmissionTest, APermissionIsOnlyValidForItsConnectionChannelAndMember) {
  ASSERT_TRUE(Until([this] { return !Received["data"].ToText().empty(); }));
  const std::string line = Engine::Json::Parse(Received["data"].ToText())["socket_id"].ToText();
  Receive();
  const struct {
    const char* Why;
    std::string Admission;
  } refused[] = {
      {"none", ""},
      {"forged", "sample:" + std::string(64, '0')},
      {"another channel's", Service.Admission(line, "presence-foxes", "ann")},
      {"another member's", Service.Admission(line, "presence-owls", "ben")},
      {"another line's", Service.Admission(line + "0", "presence-owls", "ann")},
      {"one whose names only read alike", Service.Admission(line + ":presence-owls", "ann", "")},
      {"one whose names only read alike", Service.Admission(line, "presence-owls:ann", "")},
  };
  for (const auto& [why, admission] : refused) {
    EXPECT_EQ(Subscribe("presence-owls", "ann", admission), "pusher_internal:subscription_error") << why;
  }
  // Clients choose the names of their connection and member themselves, so this permission for "" must not have the
  // same text as one for Ben.
  EXPECT_EQ(Subscribe("private-player-ben", ":", Service.Admission(line + ":private-player-ben", "", "")),
            "pusher_internal:subscription_error");
  EXPECT_EQ(Service.Listeners("presence-owls"), 0u);
  EXPECT_EQ(Subscribe("presence-owls", "ann", Service.Admission(line, "presence-owls", "ann")),
            "pusher_internal:subscription_succeeded");

  const std::string old = Service.Admission(line, "presence-owls", "ann");
  Service.Dismiss("presence-owls", "ann");
  EXPECT_EQ(Subscribe("presence-owls", "ann", old), "pusher_internal:subscription_error");
  EXPECT_EQ(Subscribe("presence-owls", "ann", Service.Admission(line, "presence-owls", "ann")),
            "pusher_internal:subscription_succeeded");
}

}  // namespace Quib::Samples
