#pragma once

#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"

namespace Engine {

struct Time {
  static float Delta();  // scaled seconds of this frame
  static float UnscaledDelta();
  static double Now();  // scaled seconds since the start, fixed for the frame
  static double UnscaledNow();
  static double Real();  // read at the call; headless: equals UnscaledNow
  static int32_t Frame();
  static float Scale();
  static void SetScale(float scale);         // 0 stops scaled waits, animators; not sound, not real waits
  static constexpr float FixedStep = 0.02f;  // value
  static DateTime Utc();                     // headless: runs with the frames
  static void SetUtc(DateTime now);
};
bool IsMainThread();
void OnMainThread(Callback<void()> call, bool nextFrame = false);  // at once when already there, else next step 1

}  // namespace Engine
