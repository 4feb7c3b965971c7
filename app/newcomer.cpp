// The first hour of somebody who has never played, against a server of its own. Each run begins anew.

#include <filesystem>
#include <iostream>

#include "app/samples/server/GameStory.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"

int main() {
  const std::string device = "build/new_player";
  try {
    std::filesystem::remove_all(device);
    Quib::Samples::TellGame(std::cout, device, "newcomer");
  } catch (const Engine::Error& error) {
    Engine::Log::Error(error.Text());
    return 1;
  }
}
