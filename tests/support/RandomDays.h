#pragma once

#include <random>

#include "app/samples/server/Battles.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {

// A player who performs random actions while random errors occur. At the end the game must show the same as after a
// restart.
//   Live("/arena/", {"join", "wait", "reset", "restart"});  // the last two are built in
struct RandomDays : PlayedModes {
  virtual void Do(const std::string& /*deed*/, std::mt19937& /*random*/) {}
  virtual void Refresh() {}  // triggers what the game updates regularly
  virtual std::string Seen() { return ""; }

  void Live(const std::string& calls, const std::vector<std::string>& deeds) {
    ForEachLife(1, 50, [&](uint32_t seed) { LiveOnce(seed, calls, deeds); }, 12);
  }
  void Settle() {  // waits until the game sends no more requests
    int32_t asked = -1;
    while (std::exchange(asked, Server.Count()) != asked) {
      for (int32_t i = 0; i < 300; ++i) usleep(100), App->Frames(1);
    }
  }

 private:
  void LiveOnce(uint32_t seed, const std::string& calls, const std::vector<std::string>& deeds) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t step = 0; step < 20; ++step) {
      const std::string deed = deeds[random() % deeds.size()];
      story += deed + Befall(calls, random) + ", ";
      if (deed == "reset") {
        BeginAnew();
      } else if (deed == "restart") {
        Start();
      } else {
        Do(deed, random);
      }
      Settle();
      ASSERT_TRUE(ComesHome()) << story;
      if (random() % 2 == 0) Heal();
    }
    Heal();
    const bool wasSilent = story.find("Silence") != std::string::npos;
    // Waits until the server responds again.
    for (int32_t i = 0; i < 1200 && wasSilent; ++i) usleep(1000), App->Frames(1);
    ASSERT_TRUE(EndsBattle()) << story;
    Refresh();
    const std::string seen = Seen();
    BeginAnew();
    ASSERT_TRUE(ComesHome()) << story;
    App->FramesUntil([&] { return usleep(100), Seen() == seen; });
    ASSERT_EQ(Seen(), seen) << story;
  }
  void BeginAnew() {
    Reset();
    App->FramesUntil([] { return !IsHome(); });
  }
  std::string Befall(const std::string& calls, std::mt19937& random) {
    std::string told;
    if (random() % 3 == 0) Server.Channel.Spoil({.Lost = 3, .Doubled = 4, .Held = 2}), told += " (news)";
    if (random() % 4 == 0) Server.Channel.Cut(), told += " (cut)";
    if (random() % 3 == 0) {  // lets responses overtake each other
      const auto asked = Server.Asked();
      const std::string& path = asked[random() % asked.size()];
      Server.HoldBack(path, int32_t(random() % 60));
      told += " (slow " + path + ")";
    }
    if (random() % 3 != 0) return told;
    const auto mishaps = Engine::EnumValues<Samples::Mishap>();
    const auto mishap = mishaps[random() % mishaps.size()];
    Server.Spoil(calls, mishap, 1 + int32_t(random() % 3));
    return told + " (" + Engine::EnumName(mishap) + ")";
  }
  void Heal() {
    Server.Heal();
    Server.Channel.Spoil({});
  }
  bool ComesHome() {
    for (int32_t i = 0; i < 4; ++i) {
      if (i == 2) Heal();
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
  bool EndsBattle() {
    const auto goesOn = [this] {
      const auto world = Server.World();
      const auto& open = world->Players.begin()->second.Of<Samples::Battles>().Open;
      return open && open->GoesOnAs;
    };
    for (int32_t i = 0; i < 3 && goesOn(); ++i) {
      BeginAnew();
      ComesHome();
      Settle();
      ComesHome();
    }
    return !goesOn();
  }
};

}  // namespace Quib
