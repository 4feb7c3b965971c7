#pragma once

#include <memory>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

// A change that the player already sees, but that the server hasn't confirmed yet.
struct IUndoableCommand {
  virtual ~IUndoableCommand() = default;
  virtual void Undo() = 0;
};

struct UndoableCommand : IUndoableCommand {
  explicit UndoableCommand(Engine::Callback<void()> error) : Error(std::move(error)) {}
  void Undo() override { Error(); }
  Engine::Callback<void()> Error;
};

// The unconfirmed changes in the order in which they were made. If one fails, all later ones are undone, too.
class UndoableCommandInvoker {
 public:
  using Command = std::shared_ptr<IUndoableCommand>;

  void Add(Command command) { _commands.push_back(std::move(command)); }
  std::shared_ptr<UndoableCommand> Add(Engine::Callback<void()> error);
  bool NotifySuccess(const Command& command);  // whether the command was still open
  bool NotifyError(const Command& command);

 private:
  std::vector<Command> _commands;
};

}  // namespace Quib
