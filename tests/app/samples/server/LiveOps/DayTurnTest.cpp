// The server's day turns while the player is at home, asleep, or lives by another clock: the new one is there at once.
#include "app/samples/server/Inventory.h"
#include "app/samples/server/LoginCalendars.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct DayTurnTest : ClockedGame {
  static Engine::Ref<LiveOpsEventFacade> Events() { return Locator().Resolve<LiveOpsEventFacade>(); }
  // What a player could tell of this day.
  static std::string Today() {
    std::string told;
    for (const auto& event : Events()->GetPlayerEvents(ELiveOpsEventState::Started)) told += event->ItemId + " ";
    return told;
  }
};

TEST_F(DayTurnTest, InPlay) {
  ASSERT_TRUE(Begin(Midnight - Minute));
  EXPECT_EQ(Today(), "music_day ");
  Play(double(Midnight - Server.Time()) / Second + 2);
  EXPECT_EQ(Today(), "market_day ");
}

}  // namespace
}  // namespace Quib
