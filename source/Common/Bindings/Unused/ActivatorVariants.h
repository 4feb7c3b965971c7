#pragma once

#include <vector>

#include "source/Common/Bindings/ActivatorBinding.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Makes the changes of an ActivatorBinding one by one, each after a pause. Global ones wait for each other in the whole
// game. A sequence that has begun is completed, even if its binding is destroyed.
class DelayedActivatorBinding : public ActivatorBinding {
 public:
  void SetTargetActive(Engine::SceneObject& target, bool isActive) override;

 private:
  struct DelayedObject {
    Engine::Ref<Engine::SceneObject> Target;
    bool IsActive;
  };
  struct Activations {
    std::vector<DelayedObject> Pending;
    Engine::RoutineHandle Run;
  };
  static Engine::Routine ActivateInTurn(std::shared_ptr<Activations> activations, float delay);
  static void ActiveObject(const DelayedObject& entry);

  static const std::shared_ptr<Activations> _delayedGlobalActivations;
  std::shared_ptr<Activations> _delayedActivations = std::make_shared<Activations>();
  float _delayedTime = 1;
  bool _isGlobal = false;
  DESCRIBED(DelayedActivatorBinding)
};

// One object of a row, by a pair of its index and whether it is to be active.
class ActiveByIndexBinding : public ObservedBinding<> {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::SceneObject>> _objectsToActivate;
  DESCRIBED(ActiveByIndexBinding)
};

}  // namespace Quib
