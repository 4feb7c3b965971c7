#pragma once

#include <string>

#include "engine/Application.h"

namespace Quib {

struct GamePlace {
  std::string Player;       // the folder with the player's data
  std::string Server = "";  // "http://host:port", with content and realtime service; "": the server set in the build
  bool IsHeadless = false;  // with a simulated clock, and only routed network requests
};

// The game as it ships. Finds the files that the build has put beside the program, whatever the working directory is.
struct ShippedGame {
  const std::string Server;  // as in `GamePlace`, without a trailing slash
  Engine::Application App;

  explicit ShippedGame(const GamePlace& place);  // throws an ArgumentError if the server's address is invalid
};

std::string BesideProgram(const std::string& name);  // the path of a file with that name

}  // namespace Quib
