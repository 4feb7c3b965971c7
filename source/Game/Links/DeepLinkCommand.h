#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

// The action of a link. Runs only when the player may be taken to another screen.
struct IDeepLinkCommand {
  virtual ~IDeepLinkCommand() = default;
  virtual void Execute() = 0;
};
using DeepLinkCommand = std::shared_ptr<IDeepLinkCommand>;

// `parent` runs first: it prepares what the screen of this command shows.
class BaseDeepLinkCommand : public IDeepLinkCommand {
 public:
  explicit BaseDeepLinkCommand(DeepLinkCommand parent = {}) : _parent(std::move(parent)) {}
  void Execute() override {
    if (_parent) _parent->Execute();
    Run();
  }

 protected:
  virtual void Run() = 0;

 private:
  DeepLinkCommand _parent;
};

// Closes all popups, except on the layers where the link wants one itself.
void ClosePopups(const std::map<int32_t, std::string>& wanted = {});

// Shows just these states, each on its layer, and home if none of them is a main screen.
class SetUiStatesCommand : public BaseDeepLinkCommand {
 public:
  explicit SetUiStatesCommand(std::string state, Engine::Any context = {}, DeepLinkCommand parent = {})
      : SetUiStatesCommand(std::vector{std::move(state)}, std::move(context), std::move(parent)) {}
  explicit SetUiStatesCommand(std::vector<std::string> states, Engine::Any context = {}, DeepLinkCommand parent = {})
      : BaseDeepLinkCommand(std::move(parent)), _uiStates(std::move(states)), _context(std::move(context)) {}

 protected:
  void Run() override;

 private:
  std::vector<std::string> _uiStates;
  Engine::Any _context;
};

}  // namespace Quib
