#pragma once

#include <string>

#include "app/samples/server/AppStore.h"
#include "app/samples/server/SampleServer.h"
#include "app/start/ShippedGame.h"

namespace Quib::Samples {

// The client for a program, with a server of its own that takes cheats, and an app store. The folder is the device's
// memory of the player.
struct SampleGame {
  SampleServer Server;
  ShippedGame Client;
  Engine::Application& App = Client.App;
  AppStore Store;

  explicit SampleGame(const std::string& dataFolder, bool isSeen = Engine::HasDisplay());
};

}  // namespace Quib::Samples
