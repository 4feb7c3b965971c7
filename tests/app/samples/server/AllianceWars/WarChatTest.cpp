// The alliance's chat on the war's screen, which only shows the latest messages.
#include "app/samples/server/Alliances.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct WarChatTest : PlayedWar {
  void Say(int32_t first, int32_t end) {
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[Samples::ChannelOf("Owls")].History.ChannelMessages;
    for (int32_t i = first; i < end; ++i) {
      auto& line = said.emplace_back();
      line.PlayerIdentifier = line.PlayerName = "Vera";
      line.Timestamp = -200'000 + i;
      line.Message = "Word " + std::to_string(i);
    }
  }
};

TEST_F(WarChatTest, TheLastFiftyMessagesAreShown) {
  ASSERT_TRUE(GoToWar());
  Say(0, 60);
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION"); }));
  Owls()->OpenAllianceUI();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Word 59"); })) << Texts();
  Wait(1);
  for (int32_t i = 0; i < 30; ++i) Swipe({640, 520}, {640, 220});
  Wait(3);
  EXPECT_TRUE(CanRead("Word 10") && !CanRead("Word 9")) << Texts();
}

}  // namespace
}  // namespace Quib
