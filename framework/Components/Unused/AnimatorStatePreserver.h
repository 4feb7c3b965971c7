#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Morvent {

// A copy of an animator's parameter: a float, int32_t or bool; triggers have no value.
class AnimatorParameter {
 public:
  AnimatorParameter(const Engine::Animator& animator, std::string parameterName, Engine::ParameterKind parameterType);
  Engine::ParameterKind ParameterType() const { return _parameterType; }
  const std::string& ParameterName() const { return _parameterName; }
  const Engine::Any& Data() const { return _data; }

 private:
  Engine::ParameterKind _parameterType;
  std::string _parameterName;
  Engine::Any _data;
};

// Stores the state of an animator and restores it once.
class AnimatorStatePreserver {
 public:
  explicit AnimatorStatePreserver(Engine::Ref<Engine::Animator> animator) : _animator(std::move(animator)) {}
  void PushAnimatorState();
  void PopAnimatorState();

 private:
  Engine::Ref<Engine::Animator> _animator;
  std::vector<Engine::StateInfo> _animatorState;  // one per layer
  std::vector<AnimatorParameter> _parameters;
  bool _hasStateStored = false;
};

}  // namespace Morvent
