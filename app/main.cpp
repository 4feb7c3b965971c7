// Until there is a client to start: the sample scene, then a sample battle.

#include <unistd.h>

#include <iostream>

#include "app/samples/ShelfStory.h"
#include "engine/core/Error.h"
#include "source/Battle/Program/BattleProgram.h"

int main() {
  try {
    TellShelf(std::cout);
  } catch (const Engine::Error& error) {
    std::cerr << error.Text() << "\n";
    return 1;
  }
  std::cout << "\nOne of the books told of a battle (./run battle play FILE):\n\n";
  Quib::Battle::BattleProgram battle("Assets/Samples/battle", std::cout, std::cerr, isatty(STDOUT_FILENO) != 0);
  return battle.Run({"play", "Assets/Samples/battles/north_and_south.json"});
}
