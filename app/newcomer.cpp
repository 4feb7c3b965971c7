#include <iostream>

#include "app/samples/server/GameStory.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"

static const char* _help = R"(newcomer
Plays the first hour of a new player, with a sample server inside. Each run starts from the beginning.)";

static int Play(const Quib::Arguments&) {
  const std::string device = Quib::LockFreeFolder("build/new_player");
  Quib::EmptyFolder(device);
  return Quib::Samples::DescribeGame(std::cout, device, "newcomer");
}

int main(int count, char** arguments) { return Quib::RunProgram({_help, &Play}, count, arguments); }
