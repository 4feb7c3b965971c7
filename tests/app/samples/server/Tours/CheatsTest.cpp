// Cheats, with which developers get what they need, both in the game and at the server.
#include "app/samples/server/Cheats.h"

#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

struct CheatsTest : ServiceCallGame {
  using Interop = Kestrix::Pandrel::PandrelCheatCommandInterop;

  bool Cheat(const char* command) {
    Interop::Reset();
    const bool isTaken = Interop::CheatCommandHandler(command);
    App->FramesUntil([] { return !Interop::WaitForCheatToFinish || Interop::CheatFinished; });
    return isTaken;
  }
};

TEST_F(CheatsTest, ItemsFromCheatsAreOwnedAtOnce) {
  EXPECT_FALSE(Cheat("give gold 500"));  // no program has allowed cheats
  Samples::HandleCheats(Server);
  const auto inventory = The<InventoryFacade>();
  const int32_t gold = inventory->Currency.Gold;
  EXPECT_TRUE(Cheat("give gold 500"));
  EXPECT_EQ(inventory->Currency.Gold, gold + 500);
  EXPECT_TRUE(Cheat("  LEVEL   17 "));
  EXPECT_EQ(inventory->PlayerExperience.Level, 17);

  const int64_t time = Server.Time();
  EXPECT_TRUE(Cheat("hours 24"));
  EXPECT_GE(Server.Time(), time + 24 * 60 * 60 * 1000);

  EXPECT_TRUE(Cheat("refuse /playermodel/listPlayerModels ERROR_INVALID_ACCESS_TOKEN"));
  for (const char* senseless : {"give", "give moonlight 5", "give gold much", "level", "refuse /x never", "fly", ""}) {
    EXPECT_FALSE(Cheat(senseless)) << senseless;
  }
  EXPECT_EQ(inventory->Currency.Gold, gold + 500);
}

}  // namespace
}  // namespace Quib
