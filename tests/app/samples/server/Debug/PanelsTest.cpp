// The small panels on the menu's last page.
#include "engine/ui/Controls.h"
#include "source/Common/Assets/InitialContentDownloadDebugger.h"
#include "source/Features/Debug/Panels/DebugPanels.h"
#include "source/Game/Screens/HoldBinding.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct PanelsTest : StartedGame {
  void Open() {
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    while (!Reads("The text of a key")) {
      Tap("Next page");
      Wait();
    }
  }
};

TEST_F(PanelsTest, EachDoesWhatItSays) {
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_GT(The<InitialContentDownloadDebugger>()->DownloadedLocalizationSize, 0u);
  The<InitialContentDownloadDebugger>()->LocalizationSize = int64_t(3) << 30;
  Open();
  EXPECT_TRUE(Reads("3.0 GB")) << Texts();
  Tap("Show or hide the sizes");
  Wait();
  EXPECT_FALSE(Reads("3.0 GB"));
  Tap("Show or hide the sizes");

  auto& hold = *Engine::Scenes::FindAll<DebugChangeHoldBindingProviderHoldDuration>().at(0);
  EXPECT_TRUE(Reads("0.30"));
  hold.Slider->SetValue(0.75f);
  Wait();
  EXPECT_TRUE(Reads("0.75"));
  EXPECT_EQ(hold.DataProvider->HoldDuration, 0.75f);

  for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) input->SetText(" alliance_claim_button ");
  Wait();
  EXPECT_TRUE(Reads("Claim")) << Texts();

  Tap("Debug Log Viewer (disabled)");
  Wait();
  EXPECT_TRUE(Reads("Debug Log Viewer (enabled)"));
  Reset();
  ASSERT_TRUE(GoHome());
  Open();
  Tap("Debug Log Viewer (enabled)");
  Wait();
  EXPECT_TRUE(Reads("Debug Log Viewer (disabled)"));
}

}  // namespace
}  // namespace Quib
