#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Morvent {

// A parameter of an animator with its value at this moment: float, int32_t or bool; a trigger has none.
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

// Remembers what an animator shows, and brings it back once.
class AnimatorStatePreserver {
 public:
  explicit AnimatorStatePreserver(Engine::Ref<Engine::Animator> animator) : _animator(std::move(animator)) {}
  void PushAnimatorState();
  void PopAnimatorState();

 private:
  Engine::Ref<Engine::Animator> _animator;
  std::vector<Engine::StateInfo> _animatorState;  // by layer
  std::vector<AnimatorParameter> _parameters;
  bool _hasStateStored = false;
};

}  // namespace Morvent
