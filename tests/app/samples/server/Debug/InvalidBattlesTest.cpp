// The developers' switch that falsifies each battle, so that the server rejects it.
#include "app/samples/server/Raids.h"
#include "engine/files/Files.h"
#include "engine/ui/Pointer.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

// Fights campaign battles with the developers' switch on and off, and compares the player's gold.
// Switch finds the button by the label of its current state, taps it and then disables the debug
// layer, so that the game can be played on. A rejected battle must show an error, upload its log
// and leave the gold as it was.
struct InvalidBattlesTest : PlayedModes {
  void Switch(const std::string& now) {
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    for (int32_t page = 0; page < 6 && !CanTap(now); ++page) {
      Tap("Next page");
      Wait();
    }
    Tap(now);
    Wait();
    Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  }
};

TEST_F(InvalidBattlesTest, TheServerRejectsManipulatedBattles) {
  const int32_t gold = Has("gold");
  Switch("Battles: as fought");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  ASSERT_TRUE(App->FramesUntil([this] { return !Server.Player()->Of<Samples::UploadedLogs>().empty(); }));
  // The log arrives compressed and must contain the fake skill.
  const Engine::Bytes log = Engine::Gunzip(Server.Player()->Of<Samples::UploadedLogs>()[0]);
  const std::string text(log.begin(), log.end());
  EXPECT_NE(text.find("fake_skill_to_test_invalid_battle_1"), std::string::npos) << text.substr(text.size() - 2000);
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Has("gold"), gold);

  // The label has changed with the first tap; tapping it again restores valid battles, which earn
  // gold.
  Switch("Battles: all invalid");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([gold] { return Has("gold") > gold; }));
}

}  // namespace
}  // namespace Quib
