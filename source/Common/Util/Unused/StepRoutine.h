#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace Quib {

// Runs a routine in steps of one frame: it waits for frames only, and passes over every other wait at once. It can be
// run to its end in one go, too.
class StepRoutine : public Engine::Component {
 public:
  static StepRoutine& CreateRoutine(Engine::Routine routine);
  void Run();
  void HandleFrame() override;

 private:
  bool Step();  // false: the routine has ended

  std::optional<Engine::Routine> Routine;
  DESCRIBED(StepRoutine)
};

}  // namespace Quib
