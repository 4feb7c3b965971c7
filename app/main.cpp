#include <iostream>

#include "app/samples/server/GameStory.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"

static const char* _help = R"(main
Starts the game with a sample server inside.
Without a display it prints what a player would read, and ends in the town.)";

static int Play(const Quib::Arguments&) {
  return Quib::Samples::DescribeGame(std::cout, Quib::LockFreeFolder("build/player"));
}

int main(int count, char** arguments) { return Quib::RunProgram({_help, &Play}, count, arguments); }
