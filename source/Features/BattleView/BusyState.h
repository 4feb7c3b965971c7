#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "source/Common/Util/SharedGuard.h"

namespace Quib {

// Tells whether something still plays or loads for which a battle's next event must wait. The view is busy while at
// least one hold exists:
//   const auto hold = Busy.Begin();
class BusyState : public Engine::Object {
 public:
  Engine::Event<> OnIdle;  // a frame after the last hold has ended, unless a new one has begun

  [[nodiscard]] SharedGuard Begin();
  bool IsBusy() const { return !_holds.expired(); }

 private:
  Engine::Routine NotifyIdle();

  std::weak_ptr<void> _holds;  // shared by all current holders
  Engine::RoutineHandle _notifyRoutine;
};

}  // namespace Quib
