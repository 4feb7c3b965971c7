#pragma once

#include <source_location>

#include "source/Common/Util/StringUtils.h"

namespace Quib {

// Writes to the game's log. A message is any value. If a pattern can't be filled, it is logged unchanged.
struct QuibDebug {
  static void Log(const Engine::Any& message);
  static void LogWarning(const Engine::Any& message);
  static void LogError(const Engine::Any& message);
  static void LogWarningWithContext(const Engine::Any& message, Engine::Ref<Engine::Object> context);

  template <class... A>
  static void LogFormat(std::string_view format, const A&... values) {
    Log(StringUtils::TryFormat(format, values...));
  }
  template <class... A>
  static void LogWarningFormat(std::string_view format, const A&... values) {
    LogWarning(StringUtils::TryFormat(format, values...));
  }
  template <class... A>
  static void LogErrorFormat(std::string_view format, const A&... values) {
    LogError(StringUtils::TryFormat(format, values...));
  }
  template <class... A>
  static void LogWarningFormatWithContext(Engine::Ref<Engine::Object> context, std::string_view format,
                                          const A&... values) {
    LogWarningWithContext(StringUtils::TryFormat(format, values...), std::move(context));
  }

  static std::string FormatDictionaryForLog(const Engine::Any& dictionary);  // kinds, keys and values of any map

  // Areas for which some builds have additional logs, each with a flag of its own (-DENABLE_DEBUG_QUEUE). All other
  // builds, including the shipped one, leave out the whole line:
  //   if constexpr (QuibDebug::DebugQueue) QuibDebug::LogFormat("{0} requests wait", CountWaiting());
#define FLAG_TEXT(flag) #flag
#define IS_DEFINED(flag) (FLAG_TEXT(flag)[0] == '1')
  static constexpr bool DebugEnabled = IS_DEFINED(ENABLE_DEBUG);
  static constexpr bool DebugTutorial = IS_DEFINED(ENABLE_DEBUG_TUTORIAL);
  static constexpr bool DebugLogin = IS_DEFINED(ENABLE_DEBUG_LOGIN);
  static constexpr bool DebugDownload = IS_DEFINED(ENABLE_DEBUG_DOWNLOAD);
  static constexpr bool DebugQueue = IS_DEFINED(ENABLE_DEBUG_QUEUE);
  static constexpr bool DebugTeamSelection = IS_DEFINED(ENABLE_DEBUG_TEAM_SELECTION);
  static constexpr bool DebugStore = IS_DEFINED(ENABLE_DEBUG_STORE);
  static constexpr bool DebugLogFile = IS_DEFINED(ENABLE_DEBUG_LOG_FILE);
  static constexpr bool DebugAnalytics = IS_DEFINED(ENABLE_DEBUG_ANALYTICS);
#undef IS_DEFINED
#undef FLAG_TEXT

  // LogFile is for builds with DebugLogFile, the other function for those with DebugAnalytics. The content is a text or
  // a map.
  static void LogFile(const std::string& fileName, const Engine::Any& content,
                      std::source_location caller = std::source_location::current());
  static void LogAnalytics(std::string_view eventName, const Engine::Any& parameters, std::string_view analyticsTarget,
                           bool highPriority = false, std::source_location caller = std::source_location::current());
};

}  // namespace Quib
