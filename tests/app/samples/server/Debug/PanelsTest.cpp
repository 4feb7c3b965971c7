// The small panels on the menu's last page.
#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelTest.h"
#include "source/Common/Assets/InitialContentDownloadDebugger.h"
#include "source/Features/Debug/Panels/DebugPanels.h"
#include "source/Game/Screens/HoldBinding.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Pandrel::PandrelTest;

struct PanelsTest : StartedGame {
  void Open(const char* text = "The text of a key") {  // opens the page that shows this text
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    for (int32_t page = 0; page < 6 && !CanRead(text); ++page) {
      Tap("Next page");
      Wait();
    }
    ASSERT_TRUE(CanRead(text)) << Texts();
  }
};

TEST_F(PanelsTest, EachPanelWorks) {
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_GT(The<InitialContentDownloadDebugger>()->DownloadedLocalizationSize, 0u);
  The<InitialContentDownloadDebugger>()->LocalizationSize = int64_t(3) << 30;
  Open();
  EXPECT_TRUE(CanRead("3.0 GB")) << Texts();
  Tap("Show or hide the sizes");
  Wait();
  EXPECT_FALSE(CanRead("3.0 GB"));
  Tap("Show or hide the sizes");

  auto& hold = *Engine::Scenes::FindAll<DebugChangeHoldBindingProviderHoldDuration>().at(0);
  EXPECT_TRUE(CanRead("0.30"));
  hold.Slider->SetValue(0.75f);
  Wait();
  EXPECT_TRUE(CanRead("0.75"));
  EXPECT_EQ(hold.DataProvider->HoldDuration, 0.75f);

  for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) input->SetText(" alliance_claim_button ");
  Wait();
  EXPECT_TRUE(CanRead("Claim")) << Texts();

  Tap("Debug Log Viewer (disabled)");
  Wait();
  EXPECT_TRUE(CanRead("Debug Log Viewer (enabled)"));
  Reset();
  ASSERT_TRUE(GoHome());
  Open();
  Tap("Debug Log Viewer (enabled)");
  Wait();
  EXPECT_TRUE(CanRead("Debug Log Viewer (disabled)"));
}

// ---- Recordings

struct RecordingsTest : PanelsTest {
  RecordingsTest() { PandrelTest::Folder = Folder.Path; }
  ~RecordingsTest() override { PandrelTest::Folder = _usual; }
  const std::string _usual = PandrelTest::Folder;
};

TEST_F(RecordingsTest, RecordingsCanBePlayedAndEdited) {
  const auto recording = PandrelTest::Instantiate();
  for (const char* target : {"Heroes", "Nobody has this button"}) {
    recording->AddCommand(Kestrix::Pandrel::PandrelCommandType::ClickTextElement);
    recording->Commands.back()->TargetText = target;
    recording->Commands.back()->SetTimeout(1);
  }
  recording->Save("way");
  Start();
  ASSERT_TRUE(GoHome());
  Open("Recording …");
  Tap("Recording …");
  Wait();
  Tap("way");
  Wait();
  Tap("Play");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Test \"way\" failed : \n"); })) << Texts();
  Tap("CloseFeedback");
  Wait();
  EXPECT_FALSE(CanRead("Test \"way\" failed : \n"));

  ASSERT_TRUE(GoHome());
  Open("way");  // this recording is still selected
  Tap("Next");
  Wait();
  EXPECT_TRUE(CanRead("Command 2 of 2: Click Labeled Object Text \"Nobody has this button\"")) << Texts();
  Tap("Remove");
  Tap("Save");
  EXPECT_EQ(PandrelTest::Load("way")->Commands.size(), 1u);
  Tap("Play");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Pandrel test \"way\" completed successfully."); })) << Texts();
}

// ---- Features

TEST_F(PanelsTest, TheMenuOpensTheGiftGrabAndTheTutorial) {
  Start();
  ASSERT_TRUE(GoHome());
  Open("Tutorial");
  Tap("Tutorial");
  Wait();
  EXPECT_TRUE(CanRead("Screens explain themselves at the first visit."));
  Tap("Steps of the first hour");
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("SHOW"); }));
  Morvent::UIManager::Instance().DisableLayer(30);

  Open("Hidden gifts");
  Tap("Hidden gifts");
  Wait();
  EXPECT_TRUE(CanRead("0 of 3 runs in this period, 0 busts")) << Texts();
  Tap("Play");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("GIFT_GRAB"); })) << Texts();
}

}  // namespace
}  // namespace Quib
