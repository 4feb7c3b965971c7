#pragma once

#include <atomic>
#include <cstdint>
#include <string_view>

#include "engine/core/Callback.h"

namespace Engine {

struct DateTime;

// The clocks of the game. Within a frame they stand still, but for Real and Utc.
struct Time {
  static float Delta();  // scaled seconds of this frame
  static float UnscaledDelta();
  static double Now();  // scaled seconds since the start, fixed for the frame
  static double UnscaledNow();
  static double Real();  // read at the call; headless: equals UnscaledNow
  static int32_t Frame();
  static float Scale();
  static void SetScale(float scale);  // 0 stops scaled waits, animators; not sound, not real waits
  static DateTime Utc();              // headless: runs with the frames
  static void SetUtc(DateTime now);
};
bool IsMainThread();
void OnMainThread(Callback<void()> call, bool nextFrame = false);  // at once if already there, else in the next frame

// What only the frame loop calls.
struct FrameClock {
  static void Start(bool isHeadless);  // everything at zero; the calling thread is the main one
  static void Advance(float seconds);  // a new frame
  static void RunPosted();             // calls posted to the main thread, in order, those added meanwhile too
  static void ReportEnded();           // then what has ended in the background
  static void PostReport(Callback<void()> report);
  static void DropPosted();
  static void LogFailure(std::string_view what);  // of the exception being handled
  // One failure is logged, the frame goes on. `what`: the words for it, or a function that is asked for them only then.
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
  template <class... A>  // the same for a callback: the log says whose operation it was
  static void Call(const Callback<void(A...)>& call, const std::type_identity_t<A>&... arguments) {
    Guard([&] { return call.TargetName() + "." + call.Name() + " failed"; }, [&] { call(arguments...); });
  }
};

// Counts what goes on outside the frame and will report into it, so that a test can wait for it.
struct OpenWork {
  OpenWork() { ++Count(); }
  OpenWork(const OpenWork&) { ++Count(); }
  OpenWork& operator=(const OpenWork&) = default;
  ~OpenWork() { --Count(); }
  static std::atomic<int>& Count();
};

}  // namespace Engine
