// A phone that was asleep for hours: soon after waking, all modes must show the same as after a restart.
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct SleepTest : ClockedGame {
  static std::string Seen() {
    std::string seen;
    for (const auto& campaign : Locator().Resolve<CampaignBattleModeFacade>()->Campaigns()) {
      seen += campaign->CampaignId() + " resets in " + std::to_string(campaign->NextResetTime / Day - Midnight / Day) +
              "\n";
    }
    const auto arena = Locator().Resolve<ArenaTournamentFacade>();
    for (const auto& tournament : arena->GetArenaTournamentListOrderedByPriority()) {
      seen += tournament->Id + " " + Engine::EnumName(arena->GetState(*tournament)) + "\n";
    }
    EventLeaderboardFacade::Leaderboards events;
    Locator().Resolve<EventLeaderboardFacade>()->GetEventLeaderboards(events, true, true);
    for (const auto& event : events) seen += event->InstanceId + " " + Engine::EnumName(event->State) + "\n";
    for (const auto& crate :
         Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
      seen += crate->PlayerItemId + " " + Engine::EnumName(crate->State) + "\n";
    }
    return seen;
  }
};

TEST_F(SleepTest, AMinuteAfterWakingTheGameShowsTheSameAsARestart) {
  for (const int64_t sleep : {9 * Hour, 30 * Hour, 4 * Day, 40 * Day}) {
    SCOPED_TRACE(sleep / Hour);
    ASSERT_TRUE(Begin(Midnight - 2 * Hour));
    Play(100);
    Sleep(sleep);
    ASSERT_TRUE(GoHome());
    Play(60);
    ASSERT_TRUE(GoHome());
    const std::string seen = Seen();
    Reset();
    App->FramesUntil([] { return !IsHome(); });
    ASSERT_TRUE(GoHome());
    Play(10);
    EXPECT_EQ(seen, Seen());
  }
}

TEST_F(SleepTest, ATournamentDisappearsSoonAfterItsEnd) {
  ASSERT_TRUE(Begin(Midnight));
  const auto arena = Locator().Resolve<ArenaTournamentFacade>();
  ASSERT_TRUE(App->FramesUntil([&] { return arena->GetTournamentById("arena_island") != nullptr; }));
  Sleep(arena->GetTournamentById("arena_island")->EventEndDate - Midnight - 200 * Second);
  ASSERT_TRUE(GoHome());
  Play(3 * 60);
  EXPECT_TRUE(arena->GetTournamentById("arena_island"));
  Play(50);
  EXPECT_FALSE(arena->GetTournamentById("arena_island"));
}

}  // namespace
}  // namespace Quib
