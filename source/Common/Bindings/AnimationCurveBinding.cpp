#include "source/Common/Bindings/AnimationCurveBinding.h"

#include "engine/ui/Graphic.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(AnimationCurveProperty, void, Play, IsSingleCurve, SingleCurve, CurveAxisX, CurveAxisY, CurveAxisZ);
DESCRIBE(AnimationCurveBinding, Binding, _loop, _waitAnimation, _time, _position, _rotation, _scale, _animateGradient,
         _gradient, Play, Stop, Pause, Resume, Invert, UpdateInitialValues);

Engine::Vector3 AnimationCurveProperty::At(float progress) const {
  if (IsSingleCurve) return Engine::Vector3{1, 1, 1} * SingleCurve.At(progress);
  return {CurveAxisX.At(progress), CurveAxisY.At(progress), CurveAxisZ.At(progress)};
}

void AnimationCurveBinding::HandleCreation() {
  UpdateInitialValues();
  _graphic = Owner().Find<Engine::Graphic>();
}

void AnimationCurveBinding::UpdateInitialValues() {
  _initialPosition = Owner().LocalPosition();
  _finalPosition = _initialPosition + _position.At(0.99f);
  _initialRotation = Owner().LocalAngles();
}

void AnimationCurveBinding::HandleDestruction() {
  Binding::HandleDestruction();
  Pause();
}

void AnimationCurveBinding::SetValue(const Engine::Any& value) {
  if (std::exchange(_isFirstBinding, false)) return;
  const bool isInverted = !value.ToBool();
  if (!_isPlaying) {
    _playInverted = isInverted;
    Play();
  } else if (isInverted == _playInverted) {
    _revertAnimationOnAnimationEnd = false;
  } else if (_waitAnimation) {
    _revertAnimationOnAnimationEnd = true;
  } else {
    _playInverted = isInverted;
    _timeCounter = _time * (isInverted ? 1 - _progress : _progress);
  }
}

void AnimationCurveBinding::Play() {
  Pause();
  _isPlaying = true;
  _timeCounter = 0;
  // Adds a new listener each time, because the signal drops a listener that is removed while the signal is raised, even
  // if the same one is added again.
  _updateListener = Engine::Bind(this, [this] { OnUpdate(); });
  Morvent::EventProxy::OnUpdate.AddListener(_updateListener);
}

void AnimationCurveBinding::Pause() {
  if (std::exchange(_isPlaying, false)) Morvent::EventProxy::OnUpdate.RemoveListener(_updateListener);
}

void AnimationCurveBinding::Resume() {
  if (!_isPlaying) Play();
}

void AnimationCurveBinding::Stop() {
  Pause();
  if (!std::exchange(_revertAnimationOnAnimationEnd, false)) return;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&AnimationCurveBinding::Invert>(this));
}

void AnimationCurveBinding::Invert() { SetValue(_playInverted); }

void AnimationCurveBinding::OnUpdate() {
  _timeCounter += Engine::Time::Delta();
  float share = _time > 0 ? _timeCounter / _time : 1;
  if (_timeCounter > _time && _loop) {
    _timeCounter = 0;
    _progress = 0;
  } else {
    if (_timeCounter > _time) {
      Stop();
      share = 1;
    }
    _progress = _playInverted ? 1 - share : share;
  }
  Show(_progress);
}

void AnimationCurveBinding::Show(float progress) {
  if (_position.Play) {
    Owner().SetLocalPosition(_playInverted ? _finalPosition - _position.At(1 - progress)
                                           : _initialPosition + _position.At(progress));
  }
  if (_rotation.Play) Owner().SetLocalAngles(_initialRotation + _rotation.At(progress));
  if (_scale.Play) Owner().SetLocalScale(_scale.At(progress));
  if (_animateGradient && _graphic) _graphic->Color = _gradient.At(progress);
}

}  // namespace Quib
