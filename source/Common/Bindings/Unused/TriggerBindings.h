#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Calls what the data has wired, at any value.
class TriggerBinding : public Binding {
 public:
  void SetValue(const Engine::Any&) override { _onChangeValue.Raise(); }

 private:
  Engine::AuthoredEvent<> _onChangeValue;
  DESCRIBED(TriggerBinding)
};

// Fires one of several triggers, by its index. An animator that has not begun yet gets the latest one when it has.
class IndexBasedTriggerAnimation : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  void SetTrigger();

 private:
  bool CanTrigger() const;
  Engine::Routine TriggerWhenReady();

  std::vector<std::string> _items;
  Engine::Ref<Engine::Animator> _animator;  // on the object or above
  Engine::RoutineHandle _waitForInitializeRoutine;
  Engine::Any _currentIndexValue;
  DESCRIBED(IndexBasedTriggerAnimation)
};

}  // namespace Quib
