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

// Moves, turns, sizes and colours its object along authored curves: to their end when its value becomes true, back when
// it becomes false. The value that it finds at first moves nothing. Goes on while the object is inactive.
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
  void UpdateInitialValues();  // the object rests where it is now

 private:
  void OnUpdate();
  void Show(float progress);

  bool _loop = false;
  bool _waitAnimation = true;  // a run ends before the other way begins; else it turns round where it is
  float _time = 1;
  AnimationCurveProperty _position, _rotation, _scale;
  bool _animateGradient = false;
  Engine::Gradient _gradient;

  float _progress = 0;
  float _timeCounter = 0;  // into the run
  bool _isPlaying = false, _playInverted = false, _revertAnimationOnAnimationEnd = false;
  bool _isFirstBinding = true;
  Engine::Vector3 _initialPosition, _finalPosition, _initialRotation;
  Engine::Ref<Engine::Graphic> _graphic;
  Engine::Callback<void()> _updateListener;
  DESCRIBED(AnimationCurveBinding)
};

}  // namespace Quib
