#include "source/Battle/Common/BattleLoggerMessageRouter.h"

#include <algorithm>
#include <cstdio>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Quib::Battle {

// Messages contain names and texts from the data, which may have braces of their own.
static std::string FillIn(std::string_view message, const std::vector<Engine::Any>& arguments) {
  if (arguments.empty()) return std::string(message);
  try {
    return Engine::FormatList(message, arguments);
  } catch (const Engine::FormatError&) { return std::string(message); }
}

void BattleLoggerMessageRouter::Remove(std::vector<Listener>& list, const Listener& handler) {
  auto found = std::find(list.begin(), list.end(), handler);
  if (found != list.end()) list.erase(found);
}

void BattleLoggerMessageRouter::Raise(bool isError, std::string_view message,
                                      const std::vector<Engine::Any>& arguments) const {
  std::string text = FillIn(message, arguments);
  bool hasListener = false;
  for (const Listener& listener : isError ? _logErrorMessageActionList : _logInfoMessageActionList) {
    if (!listener) continue;
    hasListener = true;
    listener(text);
  }
  if (hasListener) return;
  std::string kind = isError ? "Error" : "Info";
  std::string line = "No BattleLogger listening " + kind +
                     " messages in `BattleLoggerMessageRouter` (AddLogErrorListener). " + kind + ": '" + text + "'\n";
  std::fputs(line.c_str(), isError ? stderr : stdout);
}

std::string BattleDebugFormatHelper::BattleFormatWithCallerInfo(std::string_view message,
                                                                std::string_view callerMemberName,
                                                                std::string_view callerFilePath,
                                                                std::optional<int32_t> callerLineNumber,
                                                                bool tagsFirst) {
  std::string_view file = callerFilePath.substr(callerFilePath.find_last_of("/\\") + 1);
  std::string tags = "[" + std::string(file) + "] [" + std::string(callerMemberName) + "()] [L " +
                     (callerLineNumber ? std::to_string(*callerLineNumber) : "") + "]";
  return tagsFirst ? tags + " " + std::string(message) : std::string(message) + " " + tags;
}

}  // namespace Quib::Battle
