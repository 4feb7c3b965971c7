// The game as players get it: client --server http://host:port --player FOLDER
// Without a server it plays against that of the build. The folder remembers the player, so two players need two.
// Without a display it tells what a player would read, until it is home.

#include <fcntl.h>
#include <sys/file.h>

#include <filesystem>
#include <iostream>

#include "app/start/Options.h"
#include "app/start/ShippedGame.h"
#include "app/start/Teller.h"
#include "engine/core/Error.h"
#include "framework/Frames/EventProxy.h"

// Until this program ends. Two that write the same files would lose the player.
static void TakeAlone(const std::string& folder) {
  std::error_code ignored;  // the game itself says what is wrong with the folder
  std::filesystem::create_directories(folder, ignored);
  const int handle = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
  if (handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0) {
    throw Engine::ArgumentError("Somebody plays with " + folder + " already. Another player needs --player FOLDER.");
  }
}

static int Play(int count, char** arguments) {
  const auto options =
      Quib::ReadOptions(count, arguments, {{"--server", ""}, {"--player", Quib::BesideProgram("client_player")}});
  TakeAlone(options.at("--player"));
  Quib::ShippedGame game({.Player = options.at("--player"), .Server = options.at("--server")});
  if (Engine::HasDisplay()) return game.App.Run();
  Quib::Teller teller(std::cout);
  Morvent::EventProxy::OnUpdate.AddListener([&teller] {
    if (teller.PlayFrame()) Engine::Application::Quit();
  });
  const int result = game.App.Run();
  teller.LookAround();
  return result;
}

int main(int count, char** arguments) { return Quib::EndOf(&Play, count, arguments); }
