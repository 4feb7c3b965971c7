#include <iostream>

#include "app/start/OwnFolder.h"
#include "app/start/Program.h"
#include "app/start/ShippedGame.h"
#include "app/start/TextReporter.h"
#include "engine/core/Error.h"
#include "framework/Frames/EventProxy.h"

static const char* _help = R"(client
Starts the game as players get it. Without a display it prints what a player would read, and ends in the town.
  --server http://HOST:PORT   connects to this server instead of the sample server on this machine
  --player FOLDER             plays as another player, whose data is in this folder)";

static int Play(const Quib::Arguments& arguments) {
  const std::string player = arguments.Options.at("--player");
  if (!Quib::LockFolder(player, 3)) {  // a game that was just closed may still be sending its last requests
    throw Engine::ArgumentError("This folder is already used by another game: " + player +
                                " (for another player, use --player FOLDER)");
  }
  Quib::ShippedGame game({.Player = player, .Server = arguments.Options.at("--server")});
  if (Engine::HasDisplay()) return game.App.Run();
  Quib::TextReporter reporter(std::cout);
  Morvent::EventProxy::OnUpdate.AddListener([&reporter] {
    if (reporter.PlayFrame()) Engine::Application::Quit();
  });
  const int result = game.App.Run();
  reporter.ReportAllTexts();
  return result;
}

int main(int count, char** arguments) {
  const Quib::Options options{{"--server", ""}, {"--player", Quib::BesideProgram("client_player")}};
  return Quib::RunProgram({_help, &Play, 0, options}, count, arguments);
}
