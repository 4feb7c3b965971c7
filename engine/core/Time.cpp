#include "engine/core/Time.h"

#include <chrono>
#include <cmath>
#include <condition_variable>
#include <ctime>
#include <deque>
#include <thread>

#include "engine/core/DateTime.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {
// Returns the time since the device was switched on, including sleep, during which the standard library's steady clock
// stops.
double DeviceSeconds() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

struct Posted {
  Callback<void()> Call;
  int32_t NotBefore;  // frame
};
struct ClockState {
  std::atomic<std::thread::id> MainThread = std::this_thread::get_id();
  bool IsHeadless = true;
  float Delta = 0, UnscaledDelta = 0, Scale = 1;
  double Now = 0;
  std::atomic<double> UnscaledNow = 0;  // atomic, since other threads read the time of day
  std::atomic<int32_t> Frame = 0;
  double Begin = DeviceSeconds();
  std::atomic<double> UtcOffset = 0;  // Unix time at the start of the clock, in seconds
  std::mutex Lock;
  std::deque<Posted> Calls, Reports;
  std::condition_variable HasReport;
  // Calls posted after the end are destroyed immediately, which wakes threads that wait for them.
  bool HasEnded = false;
};
ClockState& State() {
  static ClockState& state = *new ClockState();  // never destroyed: worker threads may outlive static objects
  return state;
}
[[maybe_unused]] const ClockState& _knowsMainThread = State();

double SystemSeconds() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void RunAll(std::deque<Posted>& queue) {
  ClockState& state = State();
  std::deque<Posted> later;
  while (true) {
    Posted next;
    {
      std::lock_guard lock(state.Lock);
      if (queue.empty()) {
        queue.swap(later);
        return;
      }
      next = std::move(queue.front());
      queue.pop_front();
    }
    if (next.NotBefore > state.Frame) {
      later.push_back(std::move(next));
      continue;
    }
    FrameClock::Call(next.Call);
  }
}
}  // namespace

float Time::Delta() { return State().Delta; }
float Time::UnscaledDelta() { return State().UnscaledDelta; }
double Time::Now() { return State().Now; }
double Time::UnscaledNow() { return State().UnscaledNow; }
int32_t Time::Frame() { return State().Frame; }
float Time::Scale() { return State().Scale; }
void Time::SetScale(float scale) { State().Scale = std::max(scale, 0.0f); }

double Time::Real() {
  const ClockState& state = State();
  if (state.IsHeadless) return state.UnscaledNow;
  return DeviceSeconds() - state.Begin;
}

DateTime Time::Utc() { return DateTime::FromUnixSeconds(State().UtcOffset + Real()); }
void Time::SetUtc(DateTime now) { State().UtcOffset = now.UnixSeconds() - Real(); }

bool IsMainThread() { return State().MainThread.load() == std::this_thread::get_id(); }

void RunOnMainThread(Callback<void()> call, bool nextFrame) {
  ClockState& state = State();
  bool isThere = IsMainThread();
  if (isThere && !nextFrame) {
    call();
    return;
  }
  std::lock_guard lock(state.Lock);
  if (!state.HasEnded) state.Calls.push_back({std::move(call), isThere ? state.Frame + 1 : 0});
}

void FrameClock::Start(bool isHeadless) {
  ClockState& state = State();
  DropPosted();
  state.MainThread = std::this_thread::get_id();
  state.IsHeadless = isHeadless;
  state.Delta = state.UnscaledDelta = 0;
  state.Scale = 1;
  state.Now = 0;
  state.UnscaledNow = 0;
  state.Frame = 0;
  state.Begin = DeviceSeconds();
  state.UtcOffset = SystemSeconds();
  std::lock_guard lock(state.Lock);
  state.HasEnded = false;
}

void FrameClock::Advance(float seconds) {
  ClockState& state = State();
  ++state.Frame;
  // A float can't store 0.02 exactly: without rounding, a hundred such frames wouldn't add up to two seconds.
  double exact = std::round(double(seconds) * 1e7) / 1e7;
  state.UnscaledDelta = seconds;
  state.Delta = seconds * state.Scale;
  state.UnscaledNow = state.UnscaledNow + exact;
  state.Now += exact * state.Scale;
}

void FrameClock::RunPosted() { RunAll(State().Calls); }
void FrameClock::ReportEnded() { RunAll(State().Reports); }

void FrameClock::PostReport(Callback<void()> report) {
  std::lock_guard lock(State().Lock);
  if (State().HasEnded) return;
  State().Reports.push_back({std::move(report), 0});
  State().HasReport.notify_one();
}

void AwaitReport(std::chrono::milliseconds most) {
  std::unique_lock lock(State().Lock);
  State().HasReport.wait_for(lock, most, [] { return !State().Reports.empty(); });
}

void FrameClock::DropPosted() {
  std::deque<Posted> calls, reports;  // destroyed outside the lock, since their destructors may post calls
  std::lock_guard lock(State().Lock);
  calls.swap(State().Calls);
  reports.swap(State().Reports);
  State().HasEnded = true;
}

void FrameClock::LogFailure(std::string_view what) { Log::WriteException(what); }

std::atomic<int>& PendingWork::Count() {
  static std::atomic<int> count = 0;
  return count;
}

}  // namespace Engine
