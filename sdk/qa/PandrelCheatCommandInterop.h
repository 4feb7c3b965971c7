#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Kestrix::Pandrel {

// Cheats are texts that consist of a command name, in any letter case, and its arguments: "give gold 500".
struct CustomCommandRegistry {
  using Handler = Engine::Callback<void(const std::vector<std::string>& words)>;  // throws if the cheat has failed

  static void RegisterCommand(const std::string& name, Handler handler);  // replaces an existing one
  static bool ExecuteCommand(const std::string& command) { return TryToExecuteCommand(command); }
  static bool TryToExecuteCommand(const std::string& command);  // false if the command is unknown or has failed
};

// Passes cheats to the game. A program that allows no cheats doesn't set the handler.
struct PandrelCheatCommandInterop {
  static inline Engine::Callback<bool(const std::string& command)> CheatCommandHandler;
  // A cheat that takes longer sets WaitForCheatToFinish at the start and CheatFinished at the end.
  static inline bool WaitForCheatToFinish = false, CheatFinished = false;

  static void UsePandrel();  // runs cheats by the CustomCommandRegistry
  static void Reset() { WaitForCheatToFinish = CheatFinished = false; }
};

}  // namespace Kestrix::Pandrel
