// The stars of a battle that open crates: the player sees them being counted, and then owns them.
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/BattleModes/TappedEnds.h"

namespace Quib {
namespace {

struct StarsForCratesTest : TappedEnds {
  static int32_t Stars() { return The<SoloStarCrateFacade>()->CurrentSoloStarCrateInfo()->CurrentStars(); }
  // Returns the different numbers of stars that are shown until the end screen has finished.
  std::set<std::string> Fight(const std::string& mode, const std::string& endScreen) {
    std::set<std::string> seen;
    ModePlayer::Begin(mode);
    EXPECT_TRUE(App->FramesUntil([&] { return Shows(endScreen); }, 4000));
    for (int32_t frame = 0; frame < 200; ++frame) {
      App->Frame();
      for (const char* text : {"7/10 stars", "8/10 stars", "9/10 stars", "10/10 stars"}) {
        if (CanRead(text)) seen.insert(text);
      }
    }
    EXPECT_TRUE(TapOut());
    return seen;
  }
};

TEST_F(StarsForCratesTest, StarsAreCountedUpAfterRaidsButNotInCampaigns) {
  const auto crates = The<SoloStarCrateFacade>();
  crates->GetSoloStarCrateInfo();
  WaitForResponses();
  crates->ClaimSoloStarCrate("stars_5", {}, {});
  WaitForResponses();
  ASSERT_EQ(Stars(), 7);
  EXPECT_TRUE(Fight("campaign", "END_MATCH_CAMPAIGN").empty());
  EXPECT_EQ(Stars(), 7);
  EXPECT_EQ(Fight("raid", "END_MATCH_COMPETITIVE"),
            (std::set<std::string>{"7/10 stars", "8/10 stars", "9/10 stars", "10/10 stars"}));
  WaitForResponses();
  EXPECT_EQ(Stars(), 10);
}

TEST_F(StarsForCratesTest, StarsFromTheArenaAlsoFillTheCrate) {
  The<SoloStarCrateFacade>()->GetSoloStarCrateInfo();
  WaitForResponses();
  const int32_t before = Stars();
  Fight("arena", "END_MATCH_ARENA");
  WaitForResponses();
  EXPECT_EQ(Stars(), before + End()->Stars);
  EXPECT_GT(End()->Stars, 0);
}

}  // namespace
}  // namespace Quib
