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
// Any thread. Output goes to the real stderr kept from the start, never to one redirected into the log.
struct Log {
  static void Info(std::string_view text, Ref<Object> context = {});
  static void Warning(std::string_view text, Ref<Object> context = {});
  static void Error(std::string_view text, Ref<Object> context = {});
  static void Write(LogLine line);
  static void WriteException(std::string_view where);  // the one being handled, with its inner ones
  static void SetEnabled(bool isEnabled);              // off: no output and no Written; Lines still collects
  static Event<const LogLine&>& Written();  // main thread, other threads' lines next frame; does not re-enter itself
  static std::vector<LogLine> Lines();      // the last 1000
  static void Clear();                      // a new Application begins with no lines and the log enabled
};

}  // namespace Engine
