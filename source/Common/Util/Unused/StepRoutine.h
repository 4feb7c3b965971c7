#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace Quib {

// Runs a routine frame by frame. It waits only for frames, and skips every other wait. It can also run to its end at
// once.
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
