// Whatever he taps, in the whole game, on a bad line, and though the game is ended in the middle: there is always a way on.
//   LIFE=7 ./test WalkTest        # the seventh walk alone
// A walk that fails is kept as a recording; copied to Assets/Samples/tours it can be seen with ./run tour NAME.
#include <filesystem>
#include <random>

#include "app/samples/game/UnseenBattle.h"
#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelTest.h"
#include "sdk/qa/TargetFinder.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Kestrix::Pandrel::PandrelCommand;
using Kestrix::Pandrel::PandrelCommandType;
using Kestrix::Pandrel::PandrelTest;
using Kestrix::Pandrel::Target;
using Kestrix::Pandrel::TargetFinder;

struct WalkTest : ClockedGame, testing::WithParamInterface<uint32_t> {
  std::mt19937 Random;
  std::map<std::string, int32_t> Taps;  // by state and button
  Engine::Ref<PandrelTest> Walk;        // since the game has begun

  bool Set(uint32_t life) {
    Random.seed(life);
    UnseenBattle::IsStageSeen = true;
    const bool isHome = Begin(Midnight + 10 * Hour);
    Walk = PandrelTest::Instantiate();
    return isHome;
  }
  uint32_t Any(uint32_t count) { return Random() % count; }

  static std::string Place() {
    std::string states;
    for (const std::string& state : Morvent::UIManager::Instance().CurrentStates()) states += state + " ";
    return states;
  }

  // Of all that can be tapped, what he has tapped least.
  void TapSomething() {
    const auto buttons = TargetFinder::Buttons();
    if (buttons.empty()) return;
    const std::string place = Place();
    const size_t first = Any(uint32_t(buttons.size()));
    const Target* least = nullptr;
    int32_t* count = nullptr;
    for (size_t i = 0; i < buttons.size(); ++i) {
      const Target& button = buttons[(first + i) % buttons.size()];
      int32_t& taps = Taps[place + button.TargetObject->Name];
      if (count && taps >= *count) continue;
      least = &button;
      count = &taps;
    }
    ++*count;
    const auto command = PandrelCommand::CreateCommand(PandrelCommandType::ClickTextElement);
    TargetFinder::Name(least->Place, *command);
    Walk->AddCommand(command);
    TapAt(least->Place);
  }
  void Act() {
    const auto middle = [] { return Engine::Vector2{640, 360}; };
    const auto houses = Engine::Scenes::FindAll<BaseHomeScreenSlot>();
    const uint32_t deed = Any(40);
    if (deed == 0) {
      Walk->AddCommand(PandrelCommandType::PressBackButtonCommand);
      PressBackKey();
    } else if (deed < 3) {
      Swipe(middle(), {float(Any(1280)), float(Any(720))});
    } else if (deed < 5 && IsHome() && !houses.empty()) {
      houses[Any(uint32_t(houses.size()))]->CentralizeCameraOnObject();
    } else if (deed < 8) {
      for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) input->Type("Owl");
    } else {
      TapSomething();
    }
    Wait(0.1f * float(Any(10)));
  }
  void Trouble() {  // one answer of ten
    if (Any(10) != 0) return;
    const uint32_t kind = Any(8);
    if (kind < 5) return Server.Spoil("/", Samples::Mishap(kind));
    Server.HoldBack("/", kind < 7 ? 300 : 0);
  }

  // 10 s after the server speaks again he can tap something, and the back key, or the only button of a message, leads
  // home. A battle he gives up.
  bool FindsHome() {
    Server.Heal();
    Server.HoldBack("/", 0);
    UntilAnswered();
    const double end = Engine::Time::UnscaledNow() + 10;
    EXPECT_TRUE(
        App->FramesUntil([&] { return !TargetFinder::Buttons().empty() || Engine::Time::UnscaledNow() > end; }));
    EXPECT_FALSE(TargetFinder::Buttons().empty());
    for (int32_t key = 0; key < 40 && !IsHome(); ++key) {
      PressBackKey();
      Wait(1);
      for (int32_t tap = 0; tap < 2 && CanTap("Surrender"); ++tap, Wait(1)) Tap("Surrender");  // and he means it
      if (!IsHome()) GoHome(50);
    }
    return IsHome();
  }
  void Keep(uint32_t life) {
    Kestrix::Pandrel::CommandKind::TakePicture("walk" + std::to_string(life));
    const std::string folder = std::exchange(PandrelTest::Folder, "build/walks");
    std::filesystem::create_directories(PandrelTest::Folder);
    Walk->Save("walk" + std::to_string(life));
    PandrelTest::Folder = folder;
  }
};

TEST_P(WalkTest, ThereIsAlwaysAWayOn) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(1, 50, [&](uint32_t life) {
    ASSERT_TRUE(Set(life)) << Texts();
    for (int32_t tap = 1; tap <= 500 && !HasFailure(); ++tap) {
      Trouble();
      Act();
      if (tap % 50 == 0) EXPECT_TRUE(FindsHome()) << "after " << tap << " taps: " << Place() << Texts();
      if (tap % 200 == 0) ASSERT_TRUE(Set(life + uint32_t(tap))) << Texts();
    }
    if (HasFailure()) Keep(life);
  }, GetParam());
}
INSTANTIATE_TEST_SUITE_P(From, WalkTest, testing::Values(1, 1001, 2001, 3001), testing::PrintToStringParamName());

}  // namespace
}  // namespace Quib
