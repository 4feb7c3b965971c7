// The war's overview, page by page.
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct WarOverviewTest : PlayedWar {};

TEST_F(WarOverviewTest, EachPageDescribesTheWar) {
  ASSERT_TRUE(GoToWar());
  Server.Player().Of<Samples::Warrior>()->State.IndividualScore->SuccessfulDefenses = 37;
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION") && !Shows("LOADING_01"); }));
  Tap("Score");
  Wait(1);
  EXPECT_TRUE(CanRead("Four alliances meet. In each of three invasions, yours fights a different one.")) << Texts();
  Tap("Ranking");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("Foxes") && CanRead("Invasion 1"); })) << Texts();
  Wait(1);
  EXPECT_TRUE(CanRead("The isles")) << Texts();
  Tap("Larger");
  Wait(1);
  EXPECT_TRUE(CanRead("The cliffs")) << Texts();

  Tap("Players");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("Robin"); })) << Texts();
  Wait(1);
  Tap("All alliances");
  Wait(1);
  Tap("Owls");
  Wait(1);
  EXPECT_TRUE(CanRead("Robin") && CanRead("37") && !CanRead("Aino")) << Texts();
  Tap("Robin");
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("PLAYER_PROFILE"); })) << Texts();
  Wait(1);
  PressBackKey();
  EXPECT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_OVERVIEW") && CanRead("Aino"); })) << Texts();

  Tap("Flag", "Aino");
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_PROFILE_POPUP"); })) << Texts();
  Wait(1);
  Tap("Close");
  EXPECT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_OVERVIEW") && CanRead("Aino"); })) << Texts();

  Tap("Milestones");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("First blood"); })) << Texts();
  Wait(1);
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanSee("ALLIANCE_WARS_INVASION"));
}

// The loading animation must end, and opening the page again must request the score again.
TEST_F(WarOverviewTest, AScoreThatFailedToLoadIsRequestedAgain) {
  ASSERT_TRUE(GoToWar());
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION") && !Shows("LOADING_01"); }));
  Server.InjectFault("/alliancewar/overallScore", Samples::Fault::Refused, 1);
  Tap("Score");
  Wait(1);
  Tap("Ranking");
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  Wait(1);
  if (!CanSee("ALLIANCE_WARS_OVERVIEW")) Tap("Score"), Wait(1);
  Tap("Players");
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Aino"); })) << Texts();
}

TEST_F(WarOverviewTest, BeforeTheWarOnlyItsRewardsAreKnown) {
  ASSERT_TRUE(Join());
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_ENLIST"); }));
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_OVERVIEW", EAllianceOverviewTabs::Rewards);
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("The isles") && CanRead("150"); })) << Texts();
  Wait(1);
  Tap("Milestones");
  Wait(1);
  EXPECT_TRUE(CanRead("First blood")) << Texts();
  Tap("Players");
  Wait(1);
  EXPECT_FALSE(CanTap("Owls"));
}

}  // namespace
}  // namespace Quib
