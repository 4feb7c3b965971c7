// Battles on the command line; see source/Battle/Program.

#include <unistd.h>

#include <iostream>

#include "source/Battle/Program/BattleProgram.h"

int main(int count, char** arguments) {
  Quib::Battle::BattleProgram program("Assets/Samples/battle", std::cout, std::cerr, isatty(STDOUT_FILENO) != 0);
  return program.Run({arguments + 1, arguments + count});
}
