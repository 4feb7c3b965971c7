// The crates for stars, on the raids' screen.
#include "app/samples/server/Crates.h"
#include "protocol/error_codes.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

// Opens star crates on the raids' screen and compares what the player sees and owns with the
// sample server. The clock starts at 22:00, which the remaining time on the screen depends on.
// Tests change the player directly on the server, then let the client ask for the new state or
// claim a tier by its identifier. Look enters the screen anew and must precede checks of its
// texts.
struct StarCratesTest : ClockedGame {
  static constexpr const char* Path = "/solocrate/claim";

  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 22 * Hour)); }
  // Goes through HOME first, so that PRIZE_BATTLE is entered again even if it is already open.
  void Look(const std::string& crate = "Star crate 1") {
    UIManager::Instance().ChangeState("HOME");
    UIManager::Instance().ChangeState("PRIZE_BATTLE");
    ASSERT_TRUE(App->FramesUntil([=] { return CanSee("PRIZE_BATTLE") && CanRead(crate); })) << Texts();
    Wait(1);
  }
};

TEST_F(StarCratesTest, StarCratesCanBeOpenedOneByOne) {
  Look();
  EXPECT_TRUE(CanRead("7/5")) << Texts();
  Tap("AboutStars");
  Wait(1);
  EXPECT_TRUE(CanRead("Win stars in every mode but adventures. Stars open crates.")) << Texts();
  EXPECT_TRUE(CanRead("Gold: 100.00%") && CanRead("Iron: 100.00%")) << Texts();
  PressBackKey();
  Look();
  EXPECT_FALSE(CanRead("7/5"));  // a full bar shows its numbers only once
  Tap("Open", "StarCrate");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Collect"); })) << Texts();
  EXPECT_TRUE(CanRead("Gold") && CanRead("100") && CanRead("Iron") && CanRead("2")) << Texts();
  // Compared while the reward is still on display: the client must own the contents before Collect
  // is tapped.
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  Tap("Collect");
  Wait(1);
  EXPECT_TRUE(Shows("PRIZE_BATTLE"));
  Look("Star crate 2");
  // Opening a crate doesn't use up stars: 7/5 becomes 7/10. From 22:00 two hours remain until
  // midnight, and the time spent so far makes that 1h 59m.
  EXPECT_TRUE(CanRead("7/10") && CanRead("1h 59m")) << Texts();
  // 7 + 3 = 10 stars fill the second bar. They are added on the server alone, so the client has to
  // request the crate's state before Open appears.
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddStars(call, 3); });
  The<SoloStarCrateFacade>()->GetSoloStarCrateInfo();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Open"); }));
  Tap("Open", "StarCrate");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Collect"); })) << Texts();
  EXPECT_TRUE(CanRead("Star crate 2") && CanRead("400") && CanRead("Ember")) << Texts();
}

TEST_F(StarCratesTest, AGadgetFromAStarCrateIsOwnedAtOnce) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::AddStars(call, 3);
    Samples::GiveContents(call, "crate_gold");  // only every second one contains a gadget
  });
  const size_t gadgets = The<GadgetService>()->GetPlayerGadgets().size();
  // Ten stars reach both tiers. Each claim is answered before the next starts, and the two
  // together must add exactly one gadget.
  for (const char* tier : {"stars_5", "stars_10"}) {
    The<SoloStarCrateFacade>()->ClaimSoloStarCrate(tier, {}, {});
    WaitForResponses();
  }
  EXPECT_EQ(The<GadgetService>()->GetPlayerGadgets().size(), gadgets + 1);
}

TEST_F(StarCratesTest, ARefusedCrateStaysClosedAndBlocksNothing) {
  Look();
  Server.Refuse(Path, Client::TECustomErrorType::ERROR_SOLO_CRATE_PROCESSING_REWARD);
  Tap("Open", "StarCrate");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("It can't be opened right now. Please try again later."); }))
      << Texts();
  Tap("OK");
  Wait(1);
  EXPECT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING"));
  EXPECT_TRUE(CanTap("Open"));
}

}  // namespace
}  // namespace Quib
