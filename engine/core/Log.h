#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {

ENUM(Severity, Error, Assert, Warning, Info, Exception);
struct LogLine {
  Severity Level;
  std::string Text, Stack;
  Ref<Object> Context;
};
// Thread-safe. Everything except Info is also written to the original stderr, even after stderr has been redirected
// into the log.
struct Log {
  static void Info(std::string_view text, Ref<Object> context = {});
  static void Warning(std::string_view text, Ref<Object> context = {});
  static void Error(std::string_view text, Ref<Object> context = {});
  static void Write(LogLine line);
  static void WriteException(std::string_view where);  // the one being handled, with its inner ones
  static void SetEnabled(bool isEnabled);              // false: no output and no Written events; Lines still collects
  static Event<const LogLine&>& Written();             // main thread, other threads' lines next frame; not re-entrant
  static std::vector<LogLine> Lines();                 // the last 1000
  static void Clear();                                 // called for each new Application, also enables the log
};

}  // namespace Engine
