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
  std::string all = "There are:";
  for (const std::string& one : Quib::ModePlayer::Modes()) all += " " + one;
  return all + ".";
}

static const char* _help = R"(play MODE [CHARACTER…]
Fights in a mode of the game, from the choice to the reward, with a sample server inside; with the first characters that
the player has, or with these: play campaign chief sage
The battle is over in no time, unless somebody sees it later, in the film that PICTURES=folder leaves.
In a window the town opens instead, and you fight yourself.
)";

static int Play(const Quib::Arguments& arguments) {
  const auto modes = Quib::ModePlayer::Modes();
  const std::string mode = arguments.Words.empty() ? "" : arguments.Words[0];
  if (std::ranges::find(modes, mode) == modes.end()) throw Engine::ArgumentError("Which mode? " + Modes());
  Quib::ModePlayer::Team = {arguments.Words.begin() + 1, arguments.Words.end()};
  Quib::UnseenBattle::IsStageSeen = std::getenv("PICTURES");
  Quib::SkipPopup::SkipPopups = !Engine::HasDisplay();  // without a window nobody could close them
  return Quib::Samples::TellGame(std::cout, Quib::TakeFreeFolder("build/player"), mode);
}

int main(int count, char** arguments) {
  return Quib::RunProgram({_help + Modes(), &Play, Quib::Program::AnyNumber}, count, arguments);
}
