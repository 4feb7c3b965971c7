#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "source/Common/Util/Held.h"

namespace Quib {

// Whether something still plays or loads that a battle's next event must wait for. The view is busy as long as anybody
// keeps a hold:
//   const auto hold = Busy.Begin();
class BusyState : public Engine::Object {
 public:
  Engine::Event<> OnIdle;  // a frame after the last hold has ended, unless a new one has begun

  [[nodiscard]] Held Begin();
  bool IsBusy() const { return !_holds.expired(); }

 private:
  Engine::Routine TellIdle();

  std::weak_ptr<void> _holds;  // shared by all that are kept now
  Engine::RoutineHandle _telling;
};

}  // namespace Quib
