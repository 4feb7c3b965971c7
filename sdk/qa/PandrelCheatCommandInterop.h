#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Kestrix::Pandrel {

// Cheats are sentences: a verb, in either case, and its words. "give gold 500"
struct CustomCommandRegistry {
  using Handler = Engine::Callback<void(const std::vector<std::string>& words)>;  // its error: the cheat has failed

  static void RegisterCommand(const std::string& name, Handler handler);  // in place of an earlier one
  static bool ExecuteCommand(const std::string& command) { return TryToExecuteCommand(command); }
  static bool TryToExecuteCommand(const std::string& command);  // false: nobody knows it, or it has failed
};

// The way of a cheat into the game. A program that allows no cheats sets no handler.
struct PandrelCheatCommandInterop {
  static inline Engine::Callback<bool(const std::string& command)> CheatCommandHandler;
  // A cheat that ends later sets the first flag at once and the second one in the end.
  static inline bool WaitForCheatToFinish = false, CheatFinished = false;

  static void UsePandrel();  // cheats are what the registry knows
  static void Reset() { WaitForCheatToFinish = CheatFinished = false; }
};

}  // namespace Kestrix::Pandrel
