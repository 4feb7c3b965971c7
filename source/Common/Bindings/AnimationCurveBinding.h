#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

// Three curves over the progress of an animation, or one for all axes.
struct AnimationCurveProperty {
  bool Play = false;
  bool IsSingleCurve = false;
  Engine::Curve SingleCurve, CurveAxisX, CurveAxisY, CurveAxisZ;

  Engine::Vector3 At(float progress) const;
  RECORD(AnimationCurveProperty)
};

// Moves, turns, resizes and colours its object along authored curves: to their end when its value becomes true, and
// back when it becomes false. The first value starts no animation. The animation continues while the object is
// inactive.
class AnimationCurveBinding : public Binding {
 public:
  void HandleCreation() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;

  void Play();
  void Stop();
  void Pause();
  void Resume();               // from the beginning of the run
  void Invert();               // the other way
  void UpdateInitialValues();  // the object's current state is the initial one from now on

 private:
  void OnUpdate();
  void Show(float progress);

  bool _loop = false;
  bool _waitAnimation = true;  // finishes before it reverses; otherwise it reverses at once
  float _time = 1;
  AnimationCurveProperty _position, _rotation, _scale;
  bool _animateGradient = false;
  Engine::Gradient _gradient;

  float _progress = 0;
  float _timeCounter = 0;  // the position in the animation, in seconds
  bool _isPlaying = false, _playInverted = false, _revertAnimationOnAnimationEnd = false;
  bool _isFirstBinding = true;
  Engine::Vector3 _initialPosition, _finalPosition, _initialRotation;
  Engine::Ref<Engine::Graphic> _graphic;
  Engine::Callback<void()> _updateListener;
  DESCRIBED(AnimationCurveBinding)
};

}  // namespace Quib
