// A battle of the game, against a server of its own: play campaign
// It is over in no time, unless somebody sees it: in a window, or later in the film that PICTURES=folder leaves.

#include <iostream>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/GameStory.h"
#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "source/Game/Screens/SkipPopup.h"

int main(int count, char** arguments) {
  const std::string mode = count > 1 ? arguments[1] : "";
  const auto modes = Quib::ModePlayer::Modes();
  if (std::ranges::find(modes, mode) == modes.end()) {
    std::cerr << "play MODE; there are:";
    for (const std::string& one : modes) std::cerr << " " << one;
    std::cerr << "\n";
    return 1;
  }
  Quib::UnseenBattle::IsStageSeen = std::getenv("PICTURES");
  Quib::SkipPopup::SkipPopups = !Engine::HasDisplay();  // without a window nobody could close them
  try {
    Quib::Samples::TellGame(std::cout, "build/player", mode);
  } catch (const Engine::Error& error) {
    Engine::Log::Error(error.Text());
    return 1;
  }
}
