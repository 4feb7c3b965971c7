// The viewers of a node: how members learn which nodes others have open.
#include "app/samples/server/Alliances.h"
#include "engine/core/Json.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Realtime/Pusher.h"
#include "source/Game/Realtime/PusherEventDispatcher.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct WarViewersTest : PlayedWar {
  const std::string Channel = Samples::ChannelOf("Owls");
  Belvox::PusherEventDispatcher Dispatcher;
  std::optional<Belvox::Pusher> Line;
  std::string Received;

  void SetUp() override {
    PlayedWar::SetUp();
    ASSERT_TRUE(GoToWar());
    Wars()->OpenScene({});
    ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION"); }));
    const std::string door = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
    Line.emplace(Belvox::PusherSettings{.AppKey = "sample", .HttpAuthUrl = door}, Dispatcher);
    Line->Connect();
    ASSERT_TRUE(WaitInRealTime([&] { return Line->State() == Belvox::ConnectionState::Connected; }));
    const auto channel = Line->Subscribe(Channel, AccountSystem::Instance().Owner(), {});
    const auto listener = [this](const std::string& data) {
      Received += Engine::Json::Parse(data)["isViewing"].ToBool() ? "looks " : "left ";
    };
    channel->Bind("client-alliance-war-update-viewers", listener, "test", 1);
    ASSERT_TRUE(WaitInRealTime([&] { return channel->IsSubscribed; }));
    EXPECT_EQ(MessagesAfter(5), "");  // by then the map's own request no longer delays the answers
    Enemy("gate")->EnableBusyState();
    EXPECT_EQ(MessagesAfter(1), "looks ");
  }
  void TearDown() override { Line.reset(); }

  void SendRequest(int32_t members) {
    for (int32_t i = 0; i < members; ++i) {
      Server.Channel.Push(Channel, "client-alliance-war-force-update-viewers", R"({"player": "vera"})", "vera");
    }
  }
  std::string MessagesAfter(int32_t seconds) {  // the connection works in real time, so the frames are slowed down
    for (int32_t frame = 0; frame < seconds * 50; ++frame) App->Frame(), usleep(5000);
    return std::exchange(Received, "");
  }
};

TEST_F(WarViewersTest, ManyRequestsGetFewAnswers) {
  SendRequest(24);
  EXPECT_EQ(MessagesAfter(5), "looks looks ");
  SendRequest(1);
  EXPECT_EQ(MessagesAfter(1), "looks ");
  SendRequest(1);  // another member has just opened the map
  EXPECT_EQ(MessagesAfter(3), "looks ");
}

TEST_F(WarViewersTest, AMemberWhoHasClosedTheNodeIsNotItsViewer) {
  SendRequest(2);
  EXPECT_EQ(MessagesAfter(1), "looks ");
  Enemy("gate")->DisableBusyState();
  EXPECT_EQ(MessagesAfter(3), "left ");
}

// As when a battle there starts.
TEST_F(WarViewersTest, RequestsFromTheMapAreAnsweredAfterLeavingIt) {
  SendRequest(2);
  EXPECT_EQ(MessagesAfter(1), "looks ");
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
  EXPECT_EQ(MessagesAfter(3), "looks ");
}

}  // namespace
}  // namespace Quib
