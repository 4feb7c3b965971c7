#include "engine/core/Log.h"

#include <unistd.h>

#include <cstdio>
#include <deque>

#include "engine/core/Error.h"
#include "engine/core/Time.h"

namespace Engine {

namespace {
constexpr size_t _keptLines = 1000;

struct LogState {
  std::mutex Lock;
  std::deque<LogLine> Lines;
  std::atomic<bool> IsEnabled = true;
  bool IsRaising = false;  // main thread only
  int Output = dup(STDERR_FILENO);
  Event<const LogLine&> Written;
};
LogState& State() {
  static LogState& state = *new LogState();  // never destroyed, since the program may still log while it ends
  return state;
}
[[maybe_unused]] const LogState& _keepsFirstOutput = State();

void RaiseWritten(const LogLine& line) {
  LogState& state = State();
  if (state.IsRaising || !state.IsEnabled) return;
  state.IsRaising = true;
  try {
    state.Written.Raise(line);
  } catch (...) { Log::WriteException("A log listener failed"); }  // IsRaising is set, so no listener gets this line
  state.IsRaising = false;
}
}  // namespace

void Log::Info(std::string_view text, Ref<Object> context) {
  Write({Severity::Info, std::string(text), "", std::move(context)});
}
void Log::Warning(std::string_view text, Ref<Object> context) {
  Write({Severity::Warning, std::string(text), "", std::move(context)});
}
void Log::Error(std::string_view text, Ref<Object> context) {
  Write({Severity::Error, std::string(text), "", std::move(context)});
}

void Log::WriteException(std::string_view where) {
  Write({Severity::Exception, std::string(where) + ": " + ErrorText(std::current_exception()), "", {}});
}

void Log::Write(LogLine line) {
  LogState& state = State();
  {
    std::lock_guard lock(state.Lock);
    state.Lines.push_back(line);
    if (state.Lines.size() > _keptLines) state.Lines.pop_front();
    if (!state.IsEnabled) return;
    if (line.Level != Severity::Info) {
      std::string text = EnumName(line.Level) + ": " + line.Text + "\n";
      [[maybe_unused]] auto written = write(state.Output, text.data(), text.size());
    }
  }
  if (IsMainThread()) {
    RaiseWritten(line);
  } else if (state.Written.Count() > 0) {
    RunOnMainThread([line = std::move(line)] { RaiseWritten(line); });
  }
}

void Log::SetEnabled(bool isEnabled) { State().IsEnabled = isEnabled; }
Event<const LogLine&>& Log::Written() { return State().Written; }

std::vector<LogLine> Log::Lines() {
  std::lock_guard lock(State().Lock);
  return {State().Lines.begin(), State().Lines.end()};
}

void Log::Clear() {
  {
    std::lock_guard lock(State().Lock);
    State().Lines.clear();
  }
  State().IsEnabled = true;
  State().Written.Clear();
}

}  // namespace Engine
