#include <iostream>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/GameStory.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"
#include "engine/Application.h"
#include "engine/core/Error.h"
#include "source/Game/Screens/SkipPopup.h"

static std::string Modes() {
  std::string all = "Modes:";
  for (const std::string& one : Quib::ModePlayer::Modes()) all += " " + one;
  return all + ".";
}

static const char* _help = R"(play MODE [CHARACTER…]
Plays a battle in a mode of the game, from choosing the opponent to the reward, with a sample server inside.
The team has the player's first characters, or those that you name: play campaign chief sage
The result comes at once, unless PICTURES=folder before the command saves pictures of the battle.
In a window, the town opens instead, and you fight yourself.
)";

static int Play(const Quib::Arguments& arguments) {
  const auto modes = Quib::ModePlayer::Modes();
  const std::string mode = arguments.Words.empty() ? "" : arguments.Words[0];
  if (std::ranges::find(modes, mode) == modes.end()) throw Engine::ArgumentError("Choose a mode. " + Modes());
  Quib::ModePlayer::Team = {arguments.Words.begin() + 1, arguments.Words.end()};
  Quib::UnseenBattle::IsStageSeen = std::getenv("PICTURES");
  Quib::SkipPopup::SkipPopups = !Engine::HasDisplay();  // without a window nobody could close popups
  return Quib::Samples::DescribeGame(std::cout, Quib::LockFreeFolder("build/player"), mode);
}

int main(int count, char** arguments) {
  return Quib::RunProgram({_help + Modes(), &Play, Quib::Program::AnyNumber}, count, arguments);
}
