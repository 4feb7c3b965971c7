#pragma once

#include "sdk/core/EngineFacade.h"

namespace Kestrix::Ads {

struct DelayedActionUtils {
  // Runs the action after so many real seconds, whatever the game's time does: in the next frame at the earliest.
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
