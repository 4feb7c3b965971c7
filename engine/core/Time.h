#pragma once

#include <atomic>
#include <cstdint>
#include <string_view>

#include "engine/core/Callback.h"

namespace Engine {

struct DateTime;

// The game's clocks. They are constant during a frame, except Real and Utc.
struct Time {
  static float Delta();  // scaled seconds of this frame
  static float UnscaledDelta();
  static double Now();  // scaled seconds since the start, fixed for the frame
  static double UnscaledNow();
  static double Real();  // seconds since the start, read at the call; equals UnscaledNow if headless
  static int32_t Frame();
  static float Scale();
  static void SetScale(float scale);  // 0 stops scaled waits, animators; not sound, not real waits
  static DateTime Utc();              // advances with the frames if headless
  static void SetUtc(DateTime now);
};
bool IsMainThread();
// Calls immediately on the main thread, unless `nextFrame` is true; otherwise in the next frame.
void RunOnMainThread(Callback<void()> call, bool nextFrame = false);

// Used only by the frame loop.
struct FrameClock {
  static void Start(bool isHeadless);  // resets all clocks; the calling thread becomes the main thread
  static void Advance(float seconds);  // a new frame
  static void RunPosted();             // runs calls posted to the main thread in order, including those added meanwhile
  static void ReportEnded();           // then reports the results of background work
  static void PostReport(Callback<void()> report);
  static void DropPosted();
  static void LogFailure(std::string_view what);  // logs the exception being handled
  // Runs `step` and logs an exception. `what` is the text for the log, or a function that returns it when needed.
  template <class What, class F>
  static void Guard(const What& what, F&& step) {
    try {
      step();
    } catch (...) {
      if constexpr (std::is_invocable_v<const What&>) {
        LogFailure(what());
      } else {
        LogFailure(what);
      }
    }
  }
  template <class... A>  // the same for a callback, whose name is logged
  static void Call(const Callback<void(A...)>& call, const std::type_identity_t<A>&... arguments) {
    Guard([&] { return call.TargetName() + "." + call.Name() + " failed"; }, [&] { call(arguments...); });
  }
};

// Counts background work that will report its result in a frame, so that tests can wait for it.
struct PendingWork {
  PendingWork() { ++Count(); }
  PendingWork(const PendingWork&) { ++Count(); }
  PendingWork& operator=(const PendingWork&) = default;
  ~PendingWork() { --Count(); }
  static std::atomic<int>& Count();
};

}  // namespace Engine
