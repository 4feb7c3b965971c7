#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib::Battle {

// Passes the log messages of one battle's rules on to the listeners, or to the console if there are none.
class BattleLoggerMessageRouter {
 public:
  using Listener = Engine::Callback<void(const std::string&)>;

  void AddLogInfoListener(Listener handler) { _logInfoMessageActionList.push_back(std::move(handler)); }
  void AddLogErrorListener(Listener handler) { _logErrorMessageActionList.push_back(std::move(handler)); }
  void RemoveLogInfoListener(const Listener& handler) { Remove(_logInfoMessageActionList, handler); }
  void RemoveLogErrorListener(const Listener& handler) { Remove(_logErrorMessageActionList, handler); }

  // "{0}" stands for the first argument. A text that isn't a valid pattern is logged unchanged.
  template <class... A>
  void RaiseLogMessage(std::string_view message, const A&... arguments) const {
    Raise(false, message, {Engine::Any(arguments)...});
  }
  template <class... A>
  void RaiseLogErrorMessage(std::string_view message, const A&... arguments) const {
    Raise(true, message, {Engine::Any(arguments)...});
  }

 private:
  static void Remove(std::vector<Listener>& list, const Listener& handler);
  void Raise(bool isError, std::string_view message, const std::vector<Engine::Any>& arguments) const;

  std::vector<Listener> _logErrorMessageActionList;
  std::vector<Listener> _logInfoMessageActionList;
};

struct BattleDebugFormatHelper {
  // "[File.cpp] [Operation()] [L 12] message", or the tags last.
  static std::string BattleFormatWithCallerInfo(std::string_view message, std::string_view callerMemberName,
                                                std::string_view callerFilePath,
                                                std::optional<int32_t> callerLineNumber, bool tagsFirst);
};

}  // namespace Quib::Battle
