// The client without a screen, against a server of its own: from the first frame to home.

#include <iostream>

#include "app/samples/server/GameStory.h"
#include "engine/core/Error.h"

int main() {
  try {
    Quib::Samples::TellGame(std::cout, "build/player");
  } catch (const Engine::Error& error) {
    std::cerr << error.Text() << "\n";
    return 1;
  }
}
