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
  std::string Heard;

  void SetUp() override {
    PlayedWar::SetUp();
    ASSERT_TRUE(GoToWar());
    Wars()->OpenScene({});
    ASSERT_TRUE(UntilHeard([] { return Sees("ALLIANCE_WARS_INVASION"); }));
    const std::string door = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
    Line.emplace(Belvox::PusherSettings{.AppKey = "sample", .HttpAuthUrl = door}, Dispatcher);
    Line->Connect();
    ASSERT_TRUE(UntilHeard([&] { return Line->State() == Belvox::ConnectionState::Connected; }));
    const auto channel = Line->Subscribe(Channel, AccountSystem::Instance().Owner(), {});
    const auto hear = [this](const std::string& data) {
      Heard += Engine::Json::Parse(data)["isViewing"].ToBool() ? "looks " : "left ";
    };
    channel->Bind("client-alliance-war-update-viewers", hear, "test", 1);
    ASSERT_TRUE(UntilHeard([&] { return channel->IsSubscribed; }));
    EXPECT_EQ(HeardIn(5), "");  // no responses to the map's own requests are left
    Enemy("gate")->EnableBusyState();
    EXPECT_EQ(HeardIn(1), "looks ");
  }
  void TearDown() override { Line.reset(); }

  void Ask(int32_t members) {
    for (int32_t i = 0; i < members; ++i) {
      Server.Channel.Push(Channel, "client-alliance-war-force-update-viewers", R"({"player": "vera"})", "vera");
    }
  }
  std::string HeardIn(int32_t seconds) {  // the connection works in real time, so the frames are slowed down
    for (int32_t frame = 0; frame < seconds * 50; ++frame) App->Frame(), usleep(5000);
    return std::exchange(Heard, "");
  }
};

TEST_F(WarViewersTest, SeveralRequestsGetOneCombinedAnswer) {
  Ask(24);
  EXPECT_EQ(HeardIn(5), "looks looks ");
  Ask(1);
  EXPECT_EQ(HeardIn(1), "looks ");
  Ask(1);  // another member has just opened the map
  EXPECT_EQ(HeardIn(3), "looks ");
}

TEST_F(WarViewersTest, AMemberWhoHasClosedTheNodeIsNotItsViewer) {
  Ask(2);
  EXPECT_EQ(HeardIn(1), "looks ");
  Enemy("gate")->DisableBusyState();
  EXPECT_EQ(HeardIn(3), "left ");
}

// As when a battle there starts.
TEST_F(WarViewersTest, RequestsFromTheMapAreAnsweredAfterLeavingIt) {
  Ask(2);
  EXPECT_EQ(HeardIn(1), "looks ");
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
  EXPECT_EQ(HeardIn(3), "looks ");
}

}  // namespace
}  // namespace Quib
