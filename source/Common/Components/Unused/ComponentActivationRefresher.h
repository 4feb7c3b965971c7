#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// Disables components for some frames whenever it is enabled, so that they rebuild themselves.
class ComponentActivationRefresher : public Engine::Component {
 public:
  void Refresh();
  void HandleEnable() override { Refresh(); }
  void HandleDisable() override { StopWaitRoutine(); }  // the components stay as they are until it is enabled again

 private:
  void SetTargets(bool isEnabled);
  void StartWaitRoutine();
  void StopWaitRoutine();
  Engine::Routine WaitAndReset();

  std::vector<Engine::Ref<Engine::Component>> _targetComponents;
  float _framesToWait = 1;
  bool _invert = false;  // on for that time instead
  Engine::RoutineHandle _waitRoutine;
  DESCRIBED(ComponentActivationRefresher)
};

}  // namespace Quib
