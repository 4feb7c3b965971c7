#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Passes its value to the animator on its object. A value that arrives while the object is inactive is passed once it
// is active.
class AnimatorParameterBinding : public ObservedBinding<> {
 public:
  NESTED_ENUM(EParameterType, Trigger = 0, Boolean = 1, Integer = 2, Float = 3)

  void HandleSceneStart() override;
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  void ApplyValue(const Engine::Any& value);

 private:
  Engine::Any TakeTargetValue();

  EParameterType _parameterType = EParameterType::Trigger;
  std::string _parameterName;
  bool _inverseBoolean = false;       // triggers too
  bool _keepParameterCached = false;  // set again at each enable, because an animator that was off has forgotten it
  Engine::Ref<Engine::Animator> _animator;
  Engine::NameId _parameterHash;
  Engine::Any _targetValue;  // waits, or is kept
  bool _started = false;
  DESCRIBED(AnimatorParameterBinding)
};

}  // namespace Quib
