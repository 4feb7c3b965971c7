// Who looks at which building of the war's map, as another member hears it.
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
    EXPECT_EQ(HeardIn(5), "");  // nobody waits any more for an answer to what the map has asked
    Enemy("gate")->EnableBusyState();
    EXPECT_EQ(HeardIn(1), "looks ");
  }
  void TearDown() override { Line.reset(); }

  void Ask(int32_t members) {
    for (int32_t i = 0; i < members; ++i) {
      Server.Channel.Push(Channel, "client-alliance-war-force-update-viewers", R"({"player": "vera"})", "vera");
    }
  }
  std::string HeardIn(int32_t seconds) {  // the line takes real time, so the frames must not run ahead of it
    for (int32_t frame = 0; frame < seconds * 50; ++frame) App->Frame(), usleep(5000);
    return std::exchange(Heard, "");
  }
};

TEST_F(WarViewersTest, ManyWhoAskAreAnsweredTogether) {
  Ask(24);
  EXPECT_EQ(HeardIn(5), "looks looks ");
  Ask(1);
  EXPECT_EQ(HeardIn(1), "looks ");
  Ask(1);  // somebody has just opened the map, too
  EXPECT_EQ(HeardIn(3), "looks ");
}

TEST_F(WarViewersTest, WhoHasLeftTheBuildingMeanwhileDoesNotLookAtIt) {
  Ask(2);
  EXPECT_EQ(HeardIn(1), "looks ");
  Enemy("gate")->DisableBusyState();
  EXPECT_EQ(HeardIn(3), "left ");
}

// As on the way to his battle there.
TEST_F(WarViewersTest, WhoLeavesTheMapStillAnswersWhoHasAskedHimThere) {
  Ask(2);
  EXPECT_EQ(HeardIn(1), "looks ");
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
  EXPECT_EQ(HeardIn(3), "looks ");
}

}  // namespace
}  // namespace Quib
