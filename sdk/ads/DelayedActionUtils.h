#pragma once

#include "sdk/core/EngineFacade.h"

namespace Kestrix::Ads {

struct DelayedActionUtils {
  // Runs the action after `delaySeconds` in real time, independent of the game's time; in the next frame at the
  // earliest.
  static Engine::RoutineHandle ExecuteAfterTime(double delaySeconds, Engine::Callback<void()> action) {
    return EngineFacade::StartRoutine(WaitAndRun(delaySeconds, std::move(action)));
  }

 private:
  static Engine::Routine WaitAndRun(double delaySeconds, Engine::Callback<void()> action) {
    co_await Engine::RealSeconds(delaySeconds);
    action();
  }
};

}  // namespace Kestrix::Ads
