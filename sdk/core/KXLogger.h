#pragma once

#include "engine/core/Log.h"

namespace Kestrix {

// The SDK's own log messages: "[KESTRIX-SDK][Tag] message". They are compiled only if one of the symbols
// SDK_LOGLEVEL_TRACE, _LOG, _WARNING, _ERROR or _EXCEPTION is defined. Thread-safe.
struct KXLogger {
#if defined(SDK_LOGLEVEL_TRACE)
  static constexpr int32_t Detail = 5;
#elif defined(SDK_LOGLEVEL_LOG)
  static constexpr int32_t Detail = 4;
#elif defined(SDK_LOGLEVEL_WARNING)
  static constexpr int32_t Detail = 3;
#elif defined(SDK_LOGLEVEL_ERROR)
  static constexpr int32_t Detail = 2;
#elif defined(SDK_LOGLEVEL_EXCEPTION)
  static constexpr int32_t Detail = 1;
#else
  static constexpr int32_t Detail = 0;
#endif
  static void LogTrace(std::string_view message, std::string_view tag = "") {
    if constexpr (Detail >= 5) LogInternal(Engine::Severity::Info, message, tag);
  }
  static void Log(std::string_view message, std::string_view tag = "") {
    if constexpr (Detail >= 4) LogInternal(Engine::Severity::Info, message, tag);
  }
  static void LogWarning(std::string_view message, std::string_view tag = "") {
    if constexpr (Detail >= 3) LogInternal(Engine::Severity::Warning, message, tag);
  }
  static void LogError(std::string_view message, std::string_view tag = "") {
    if constexpr (Detail >= 2) LogInternal(Engine::Severity::Error, message, tag);
  }
  static void LogException(const std::exception& error, std::string_view tag = "") {
    if constexpr (Detail >= 1) LogInternal(Engine::Severity::Exception, error.what(), tag);
  }
  // In production, only errors are logged, except in a debug build.
  static void LogInternal(Engine::Severity level, std::string_view message, std::string_view tag);
};

// Converts the level names used in settings: "error", "assert", "warning", "log"; any other name means "exception".
struct KestrixCoreExtensions {
  static Engine::Severity SetLogType(std::string_view type);
  static std::string AsText(Engine::Severity level);
};

}  // namespace Kestrix
