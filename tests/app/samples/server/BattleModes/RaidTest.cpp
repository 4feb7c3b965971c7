// Raids on the crates of others, and revenge for the player's own.
#include "app/samples/server/Crates.h"
#include "app/samples/server/Raids.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_models.h"
#include "source/Features/Crates/CrateAssignmentQueueCommand.h"
#include "source/Features/Raids/IRevengeService.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct RaidTest : PlayedModes {
  static Engine::Ref<MatchMakingFacade> Raids() { return Locator().Resolve<MatchMakingFacade>(); }
};

TEST_F(RaidTest, AWonRaidBringsTheCrate) {
  const int32_t gold = Has("gold"), trophies = Has("trophies");
  ASSERT_TRUE(Fight("raid"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Shows("END_MATCH_COMPETITIVE"));
  EXPECT_EQ(Rewards(), "150 gold ");
  EXPECT_EQ(End()->Trophies, 12);
  EXPECT_EQ(Has("gold"), gold - 50 + 150);
  EXPECT_EQ(Has("trophies"), trophies + 12);
  EXPECT_TRUE(Locator().Resolve<QueueService>()->QueueContainsCommand<CrateAssignmentQueueCommand>());
  EXPECT_TRUE(Leave());
}

TEST_F(RaidTest, ARevengeBringsTheCrateBack) {
  Samples::StealCrate(Server.World()->Players.begin()->second, Server.Time());
  Start();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(Fight("revenge"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Leave());
}

}  // namespace
}  // namespace Quib
