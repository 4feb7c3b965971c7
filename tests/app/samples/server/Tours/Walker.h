#pragma once

#include <random>

#include "app/samples/game/Tours.h"
#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelTest.h"
#include "sdk/qa/TargetFinder.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "tests/support/ClockedGame.h"

namespace Quib {

// A player who taps at random, in the whole game.
struct Walker : ClockedGame {
  using PandrelCommand = Kestrix::Pandrel::PandrelCommand;
  using PandrelCommandType = Kestrix::Pandrel::PandrelCommandType;
  using PandrelTest = Kestrix::Pandrel::PandrelTest;
  using Target = Kestrix::Pandrel::Target;
  using TargetFinder = Kestrix::Pandrel::TargetFinder;

  std::mt19937 Random;
  std::map<std::string, int32_t> Taps;  // by state and button: the number of taps
  Engine::Ref<PandrelTest> Walk;        // records the taps in this game
  CallRate Calls;

  uint32_t Any(uint32_t count) { return Random() % count; }

  static std::string Place() {
    std::string states;
    for (const std::string& state : Morvent::UIManager::Instance().CurrentStates()) states += state + " ";
    return states;
  }

  // Taps the button on this screen that was tapped least.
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
    if (TargetFinder::SetTargetAt(least->Place, *command)) Walk->AddCommand(command);
    TapAt(least->Place);
  }
  void Act() {
    Calls.Follow();
    const auto middle = [] { return Engine::Vector2{640, 360}; };
    const auto houses = Engine::Scenes::FindAll<BaseHomeScreenSlot>();
    const uint32_t action = Any(40);
    if (action == 0) {
      Walk->AddCommand(PandrelCommandType::PressBackButtonCommand);
      PressBackKey();
    } else if (action < 3) {
      Swipe(middle(), {float(Any(1280)), float(Any(720))});
    } else if (action < 5 && IsHome() && !houses.empty()) {
      houses[Any(uint32_t(houses.size()))]->CentralizeCameraOnObject();
    } else if (action < 8) {
      for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) input->Type("Owl");
    } else {
      TapSomething();
    }
    Wait(0.1f * float(Any(10)));
  }
  // Also true if a house is in the middle of the screen, whose sign looks like an object that covers home.
  static bool IsHome() { return ClockedGame::IsHome() || (Place() == "HOME " && !TargetFinder::Buttons().empty()); }
  // Soon after the server works again there must be something to tap (a start that has failed several times waits up to
  // a minute before the next one), and the back key, or the only button of a message, must lead home. Gives up a
  // battle.
  bool FindsHome() {
    Server.ClearFaults();
    Server.DelayResponses("/", 0);
    WaitForResponses();
    EXPECT_EQ(std::exchange(Calls.Flood, ""), "") << "the game sends too many requests";
    constexpr int32_t framesOfAMinute = 3000;
    EXPECT_TRUE(App->FramesUntil([] { return !TargetFinder::Buttons().empty(); }, framesOfAMinute)) << Texts();
    for (int32_t key = 0; key < 40 && !IsHome(); ++key) {
      PressBackKey();
      Wait(1);
      // The second tap confirms it.
      for (int32_t tap = 0; tap < 2 && CanTap("Surrender"); ++tap, Wait(1)) Tap("Surrender");
      if (!IsHome()) GoHome(50);
    }
    return IsHome();
  }
};

}  // namespace Quib
