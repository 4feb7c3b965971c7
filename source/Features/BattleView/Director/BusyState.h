#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "source/Common/Util/Held.h"

namespace Quib {

// Whether something still plays or loads that a battle's next event must wait for. Each holds it as long as it lasts:
//   const auto hold = Busy.Begin();
class BusyState : public Engine::Object {
 public:
  Engine::Event<> OnIdle;  // a frame after the last one has ended, if nothing has begun since

  [[nodiscard]] Held Begin();
  bool IsBusy() const { return !_holds.expired(); }

 private:
  Engine::Routine TellIdle();

  std::weak_ptr<void> _holds;  // what all that are under way share
  Engine::RoutineHandle _telling;
};

}  // namespace Quib
