// Random taps in the developers' menu with an unreliable connection: the game must keep running, and so must the menu.
#include "app/samples/server/Cheats.h"
#include "sdk/qa/PandrelTest.h"
#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Features/Debug/Menu/DebugGenericViewModel.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Pandrel::PandrelTest;

struct RandomMenuTest : StartedGame {
  RandomMenuTest() {  // saved recordings must not overwrite the real ones
    PandrelTest::Folder = Folder.Path + "/tours";
    const auto recording = PandrelTest::Instantiate();
    for (const char* button : {"Heroes", "Teams"}) {
      recording->AddCommand(Kestrix::Pandrel::PandrelCommandType::ClickTextElement);
      recording->Commands.back()->TargetText = button;
    }
    recording->Save("heroes");
  }
  ~RandomMenuTest() override { PandrelTest::Folder = _usual; }
  const std::string _usual = PandrelTest::Folder;
  const std::vector<std::string> Buttons = {
      // The pages
      "Next page", "Next page", "Next page", "Sandbox", "Currency", "Material", "All Calendars", "LoginCalendars",
      "Inbox Messages", "Stat Boost", "Character", "Crate", "Set Player Level", "Request",
      // Actions
      "Rename the player", "Reload the quests", "Win all campaigns", "Found an alliance", "Tower: all are out",
      "Tower: all are well", "Toggle Stages Enabled\n(Standard)", "Customer support", "Must update", "Any server error",
      "Restart the game", "Tutorial", "Steps of the first hour", "Skip it", "Hidden gifts", "Ask the server again",
      // Errors
      "Choose errors", "Add an error", "ChoosePath", "Invalid error code. Click here to choose error.", "Remove all",
      "Close", "Remove", "ERROR_AUTHENTICATION_PLAYER_BANNED", "/ads/claim",
      // Panels, characters, recordings
      "Type", "Show or hide the sizes", "Debug Log Viewer (disabled)", "Debug Log Viewer (enabled)", "Nobody",
      "Everybody", "All of his", "Bosses, too", "Upgrade", "Region", "Recording …", "heroes", "Save", "Next", "Play",
      "Time strip for films",
      // The sandbox
      "Attack", "Battle of a file", "Skills: None selected", "WhoEnemy1", "Ogre", "Chief", "FIGHT"};
};

TEST_F(RandomMenuTest, RandomTapsInTheMenuNeverStopTheGame) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    Start();
    ASSERT_TRUE(GoHome());
    Samples::HandleCheats(Server);
    std::string story;
    for (int32_t tap = 0; tap < 150; ++tap) {
      if (random() % 10 == 0) {
        const auto faults = Engine::EnumValues<Samples::Fault>();
        Server.InjectFault("/", faults[random() % faults.size()]);
      }
      const bool isClosed = !CanTap("Next page") && !CanTap("Remove all");
      if (isClosed && random() % 3 == 0) Engine::Input::PressKey("[");
      // The page of all states: without a context some of them show empty questions.
      if (CanRead("Layer 0")) Tap("Next page");
      story += TapAnything(random, Buttons);
      Wait(0.1f);
    }
    DebugErrorHandling::DeleteActiveErrors();
    Server.ClearFaults();
    Play(10);
    // These screens have no button to continue, or only one that leads to a separate game.
    if (Shows("FORCE_UPDATE") || Shows("PLAYER_BANNED") || Shows("GIFT_GRAB")) Start();
    const auto closeMenu = [] {
      if (Shows("DEBUG_STATE_TEMP")) Engine::Input::PressKey("[");
    };
    closeMenu();
    if (!GoHome()) closeMenu();  // leaving a sandbox battle returns to the menu
    ASSERT_TRUE(GoHome(8000)) << story << "\n" << Texts();
    Engine::Input::PressKey("[");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Next page"); })) << story << "\n" << Texts();
    Wait();
    EXPECT_TRUE(Engine::Scenes::FindAll<DebugGenericViewModel>().at(0)->DebugItemInteractable.Value()) << story;
  });
}

}  // namespace
}  // namespace Quib
