// A player's actions are recorded. Played back on another new phone, they must lead to the same screen.
#include <random>

#include "app/samples/game/Tours.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelRecorder.h"
#include "tests/support/RandomLives.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Pandrel::PandrelRecorder;
using Kestrix::Pandrel::PandrelTest;
using Kestrix::Pandrel::TargetFinder;

struct RecordedGameTest : StartedGame {
  RecordedGameTest() { PandrelTest::Folder = Folder.Path; }
  ~RecordedGameTest() override {
    App.reset();
    PandrelTest::Folder = _usual;
  }
  const std::string _usual = PandrelTest::Folder;
  std::optional<Samples::SampleServer> World;

  bool StartOn(const std::string& phone) {  // on this new phone, with a new server
    App.reset();
    World.emplace();
    PlayedGame::Start(Folder.Path + "/" + phone, World->Address());
    return GoHome();
  }
};

TEST_F(RecordedGameTest, ARecordingLeadsANewPhoneToTheSameScreen) {
  ForEachLife(2, 100, [this](uint32_t seed) {
    std::mt19937 random(seed);
    ASSERT_TRUE(StartOn("first" + std::to_string(seed)));
    Wait();
    const auto test = PandrelTest::Instantiate();
    auto& recorder = PandrelRecorder::Record(test);
    App->Frame();
    for (int32_t tap = 0; tap < 12; ++tap) {
      const auto buttons = TargetFinder::Buttons();
      if (random() % 6 == 0) {
        PressBackKey();
      } else if (!buttons.empty()) {
        TapAt(buttons[random() % buttons.size()].Place);
      }
      Wait(1.5f);
    }
    Engine::DestroyNow(&recorder);
    test->Save("day");
    const auto states = Morvent::UIManager::Instance().CurrentStates();

    ASSERT_TRUE(StartOn("second" + std::to_string(seed)));
    Wait();
    ScreensSeen seen;
    const std::string problem = PlayTour("day", seen);
    const std::string story = Engine::Files::ReadText(Folder.Path + "/day.asset");
    EXPECT_EQ(problem, "") << story << Texts();
    Wait(1.5f);
    EXPECT_EQ(Morvent::UIManager::Instance().CurrentStates(), states) << story;
  });
}

}  // namespace
}  // namespace Quib
