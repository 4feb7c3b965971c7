#include "sdk/qa/PandrelCheatCommandInterop.h"

#include <map>
#include <sstream>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Kestrix::Pandrel {

static std::map<std::string, CustomCommandRegistry::Handler> _commandHandlers;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  _commandHandlers.clear();
  PandrelCheatCommandInterop::CheatCommandHandler = nullptr;
  PandrelCheatCommandInterop::Reset();
});

void CustomCommandRegistry::RegisterCommand(const std::string& name, Handler handler) {
  _commandHandlers[Engine::ToLower(name)] = std::move(handler);
}

bool CustomCommandRegistry::TryToExecuteCommand(const std::string& command) {
  Engine::Log::Info("PANDREL: Attempting to execute custom command [" + command + "]");
  std::istringstream text(command);
  std::string verb;
  text >> verb;
  verb = Engine::ToLower(verb);
  std::vector<std::string> words;
  for (std::string word; text >> word;) words.push_back(word);

  const auto found = _commandHandlers.find(verb);
  if (found == _commandHandlers.end()) {
    Engine::Log::Error("PANDREL: No command handler for verb [" + verb + "] was found");
    return false;
  }
  const Handler handler = found->second;  // it may register others
  try {
    handler(words);
    return true;
  } catch (const std::exception& error) {
    Engine::Log::Error("PANDREL: Error executing custom command [" + verb + "]: " + error.what());
    return false;
  }
}

void PandrelCheatCommandInterop::UsePandrel() { CheatCommandHandler = &CustomCommandRegistry::ExecuteCommand; }

}  // namespace Kestrix::Pandrel
