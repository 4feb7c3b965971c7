// The client without a screen, against a server of its own: from the first frame to home.

#include <iostream>

#include "app/samples/server/GameStory.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"

int main() {
  try {
    Quib::Samples::TellGame(std::cout, "build/player");
  } catch (const Engine::Error& error) {
    Engine::Log::Error(error.Text());
    return 1;
  }
}
