#pragma once

#include <string>

#include "app/samples/server/SampleServer.h"
#include "engine/Application.h"

namespace Quib::Samples {

// The client of a program, against a server of its own that takes cheats. The device remembers the player in the folder.
struct SampleGame {
  SampleServer Server;
  Engine::Application App;

  explicit SampleGame(const std::string& dataFolder, bool isSeen = Engine::HasDisplay());
};

}  // namespace Quib::Samples
