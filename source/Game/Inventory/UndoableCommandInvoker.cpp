#include "source/Game/Inventory/UndoableCommandInvoker.h"

#include <algorithm>

namespace Quib {

std::shared_ptr<UndoableCommand> UndoableCommandInvoker::Add(Engine::Callback<void()> error) {
  auto command = std::make_shared<UndoableCommand>(std::move(error));
  _commands.push_back(command);
  return command;
}

bool UndoableCommandInvoker::NotifySuccess(const Command& command) {
  auto found = std::ranges::find(_commands, command);
  if (found == _commands.end()) return false;
  _commands.erase(found);
  return true;
}

bool UndoableCommandInvoker::NotifyError(const Command& command) {
  auto found = std::ranges::find(_commands, command);
  if (found == _commands.end()) return false;
  std::vector<Command> undone(found, _commands.end());
  _commands.erase(found, _commands.end());  // before the loop, because Undo may add other commands
  for (; !undone.empty(); undone.pop_back()) undone.back()->Undo();
  return true;
}

}  // namespace Quib
