#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {

ENUM(WaitKind, NextFrame, Seconds, RealSeconds, EndOfFrame, FixedStep, Until);
struct Wait {  // a plain value: keep one and await it again, it starts anew
  WaitKind Kind = WaitKind::NextFrame;
  double Time = 0;
  std::function<bool()> Holds;
};
Wait NextFrame();
Wait Seconds(double scaled);  // first frame on which that much has passed; 0: the next frame
Wait RealSeconds(double seconds);
Wait EndOfFrame();
Wait Until(
    std::function<bool()>
        holds);  // asked at once, then once a frame; already true costs no frame, so a loop needs a NextFrame too
struct RoutineHandle {
  bool IsRunning() const;
  bool operator==(const RoutineHandle& other) const = default;
  std::shared_ptr<struct RunningRoutine> Running;
};
template <class T>
struct Operation {        // a shared handle on something that ends later; T = bool where only success counts
  Operation();            // a new, open one: for whoever does the work
  void Finish(T result);  // any thread; reported in step 1
  bool IsDone() const;
  T Result() const;                             // before the end: InvalidOperationError
  void WhenDone(Callback<void(T)> call) const;  // at once when already done
};
template <class F>
auto InBackground(F work)
    -> Operation<std::invoke_result_t<F>>;  // on a worker thread; an error is logged and gives T()
struct Routine {
  struct promise_type;
  Routine(Routine&& other) noexcept;
  ~Routine();
  bool Advance();               // by hand: one step, heeding no wait; false when ended
  const Wait& Current() const;  // what the innermost one waits for
};

}  // namespace Engine
