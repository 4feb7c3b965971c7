#pragma once

#include <string>

#include "engine/Application.h"

namespace Quib {

struct GamePlace {
  std::string Player;       // the folder that remembers the player
  std::string Server = "";  // "http://host:port", with the content and the realtime service; "": the build's
  bool IsHeadless = false;  // a simulated clock, and no network but what is routed
};

// The game as it ships, with what the build has put beside the program, whatever the working folder is.
struct ShippedGame {
  const std::string Server;  // as in `GamePlace`, without a last slash
  Engine::Application App;

  explicit ShippedGame(const GamePlace& place);  // ArgumentError: that is no server's address
};

std::string BesideProgram(const std::string& name);  // where a file of that name would lie

}  // namespace Quib
