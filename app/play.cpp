// A battle of the game, against a server of its own: play campaign

#include <iostream>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/server/GameStory.h"
#include "engine/core/Error.h"

int main(int count, char** arguments) {
  const std::string mode = count > 1 ? arguments[1] : "";
  const auto modes = Quib::ModePlayer::Modes();
  if (std::ranges::find(modes, mode) == modes.end()) {
    std::cerr << "play MODE; there are:";
    for (const std::string& one : modes) std::cerr << " " << one;
    std::cerr << "\n";
    return 1;
  }
  try {
    Quib::Samples::TellGame(std::cout, "build/player", mode);
  } catch (const Engine::Error& error) {
    std::cerr << error.Text() << "\n";
    return 1;
  }
}
