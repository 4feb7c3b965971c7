#pragma once

#include <string>

#include "app/samples/server/AppStore.h"
#include "app/samples/server/SampleServer.h"
#include "app/start/ShippedGame.h"

namespace Quib::Samples {

// The client as a program runs it, with an app store and a server of its own that accepts cheats. The folder is the
// device's storage for the player.
struct SampleGame {
  SampleServer Server;
  ShippedGame Client;
  Engine::Application& App = Client.App;
  AppStore Store;

  explicit SampleGame(const std::string& dataFolder, bool isSeen = Engine::HasDisplay());
};

}  // namespace Quib::Samples
