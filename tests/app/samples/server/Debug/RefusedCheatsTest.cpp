// Requests of the menu to a server that refuses them, or that accepts no cheats at all.
#include "app/samples/server/Cheats.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Features/Debug/Menu/DebugGenericFacade.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct RefusedCheatsTest : StartedGame {
  std::optional<std::string> Take(const std::string& itemId) {  // returns the new item's id, or "" if there is none
    std::optional<std::string> taken;
    The<DebugGenericFacade>()->RequestItemIncrement(itemId, 1, true,
                                                    [&](const auto& item) { taken = item ? item->PlayerItemId : ""; });
    EXPECT_TRUE(App->FramesUntil([&] { return taken.has_value(); }));
    return taken;
  }
};

TEST_F(RefusedCheatsTest, RefusedCheatsAreReportedToTheirCallers) {
  Start();
  ASSERT_TRUE(GoHome());
  Samples::HandleCheats(Server);
  EXPECT_NE(Take("crate_wood"), "");
  Kestrix::Pandrel::PandrelCheatCommandInterop::CheatCommandHandler = nullptr;
  EXPECT_EQ(Take("crate_wood"), "");  // a crate that the player already owned isn't taken for a new one
  EXPECT_FALSE(The<DebugGenericFacade>()->ToggleEnableEnduranceTowerStages());
  EXPECT_FALSE(The<DebugGenericFacade>()->AreTowersOpen());
}

}  // namespace
}  // namespace Quib
