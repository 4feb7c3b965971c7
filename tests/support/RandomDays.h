#pragma once

#include <random>

#include "app/samples/server/Battles.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {

// A player who performs random actions while random errors occur. At the end the game must show the same as after a
// restart.
//   Run("/arena/", {"join", "wait", "reset", "restart"});  // the last two are built in
struct RandomDays : PlayedModes {
  virtual void Do(const std::string& /*action*/, std::mt19937& /*random*/) {}
  virtual void Refresh() {}  // triggers what the game updates regularly
  virtual std::string Seen() { return ""; }

  void Run(const std::string& calls, const std::vector<std::string>& actions) {
    ForEachLife(1, 50, [&](uint32_t seed) { RunOnce(seed, calls, actions); }, 12);
  }
  void Settle() {  // waits until the game sends no more requests
    int32_t requestCount = -1;
    while (std::exchange(requestCount, Server.Count()) != requestCount) {
      for (int32_t i = 0; i < 300; ++i) usleep(100), App->Frames(1);
    }
  }

 private:
  void RunOnce(uint32_t seed, const std::string& calls, const std::vector<std::string>& actions) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t step = 0; step < 20; ++step) {
      const std::string action = actions[random() % actions.size()];
      story += action + InjectRandomFaults(calls, random) + ", ";
      if (action == "reset") {
        Restart();
      } else if (action == "restart") {
        Start();
      } else {
        Do(action, random);
      }
      Settle();
      ASSERT_TRUE(ReturnHome()) << story;
      if (random() % 2 == 0) ClearFaults();
    }
    ClearFaults();
    const bool wasSilent = story.find("Silence") != std::string::npos;
    // Waits until the server responds again.
    for (int32_t i = 0; i < 1200 && wasSilent; ++i) usleep(1000), App->Frames(1);
    ASSERT_TRUE(EndBattle()) << story;
    Refresh();
    const std::string seen = Seen();
    Restart();
    ASSERT_TRUE(ReturnHome()) << story;
    App->FramesUntil([&] { return usleep(100), Seen() == seen; });
    ASSERT_EQ(Seen(), seen) << story;
  }
  void Restart() {
    Reset();
    App->FramesUntil([] { return !IsHome(); });
  }
  std::string InjectRandomFaults(const std::string& calls, std::mt19937& random) {
    std::string description;
    if (random() % 3 == 0) Server.Channel.SetFaults({.Lost = 3, .Doubled = 4, .Held = 2}), description += " (news)";
    if (random() % 4 == 0) Server.Channel.Cut(), description += " (cut)";
    if (random() % 3 == 0) {  // lets responses overtake each other
      const auto paths = Server.RequestedPaths();
      const std::string& path = paths[random() % paths.size()];
      Server.DelayResponses(path, int32_t(random() % 60));
      description += " (slow " + path + ")";
    }
    if (random() % 3 != 0) return description;
    const auto faults = Engine::EnumValues<Samples::Fault>();
    const auto fault = faults[random() % faults.size()];
    Server.InjectFault(calls, fault, 1 + int32_t(random() % 3));
    return description + " (" + Engine::EnumName(fault) + ")";
  }
  void ClearFaults() {
    Server.ClearFaults();
    Server.Channel.SetFaults({});
  }
  bool ReturnHome() {
    for (int32_t i = 0; i < 4; ++i) {
      if (i == 2) ClearFaults();
      if (State() == GameState::Pranking) Leave();
      if (State() == GameState::Home) Locator().Resolve<BackButtonFacade>()->GoHome();
      const auto isFree = [] { return usleep(100), !UIManagerUtils::IsAtUIState("BLOCKER_LOADING"); };
      if (!App->FramesUntil(isFree, 3000) || !GoHome()) continue;
      App->Frames(50);  // a dialog that was confirmed on the way home may restart the game
      if (IsHome()) return true;
    }
    return false;
  }
  // Ends an unfinished battle: the game restarts, offers to resume it, and the player declines.
  bool EndBattle() {
    const auto goesOn = [this] {
      const auto world = Server.World();
      const auto& open = world->Players.begin()->second.Of<Samples::Battles>().Open;
      return open && open->ResumeData;
    };
    for (int32_t i = 0; i < 3 && goesOn(); ++i) {
      Restart();
      ReturnHome();
      Settle();
      ReturnHome();
    }
    return !goesOn();
  }
};

}  // namespace Quib
