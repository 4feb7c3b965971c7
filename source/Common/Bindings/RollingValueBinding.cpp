#include "source/Common/Bindings/RollingValueBinding.h"

#include <cmath>

#include "source/Common/Bindings/FontColors.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(RollingValueBinding, Binding, RoundValue, WaitForActiveToAnimate, UseFixedStartingValue, FixedStartingValue,
         IgnoreColorOutlineChange, RollingDuration, MinimumNumberDigits, MaxNumberBeforeRound, PositiveStringFormat,
         ZeroStringFormat, NegativeStringFormat, PositiveOutlineColor, NegativeOutlineColor, OnFinished, _minLerpRange,
         _maxLerpRange);

void RollingValueBinding::SetValue(const Engine::Any& value) {
  if (value.Is<int32_t>() || value.Is<float>()) {
    RollTo(float(value.ToNumber()));
  } else if (const auto* context = value.As<RollingValueContext>()) {
    _valueCap = context->Cap;
    if (context->SetImmediate) {
      SetValueImmediate(context->Value);
    } else {
      RollTo(context->Value);
    }
  }
}

void RollingValueBinding::Initialize() {
  if (std::exchange(_initialized, true)) return;
  _text = Owner().Find<Engine::Label>();
  _slider = Owner().Find<Engine::Slider>();
  _filledSprite = Owner().Find<Engine::Image>();
  if (_filledSprite && _filledSprite->Kind != "Filled") _filledSprite = nullptr;
}

void RollingValueBinding::RollTo(float value) {
  Initialize();
  _isRolling = Owner().IsActiveInScene() || WaitForActiveToAnimate;
  if (_isRolling) {
    if (UseFixedStartingValue) _currentValue = FixedStartingValue;
    if (_filledSprite) {
      _currentValue = _filledSprite->FillAmount;
    } else if (_slider) {
      _currentValue = _slider->Value();
    }
    _startingValue = _currentValue;
    const float difference = std::abs(value - _currentValue);
    const float range = float(_maxLerpRange - _minLerpRange);
    const float share = range == 0 ? 0 : (difference - float(_minLerpRange)) / range;
    _duration = difference == 0 ? 0 : Engine::Lerp(RollingDuration.Min, RollingDuration.Max, share);
    _elapsedTime = 0;
  } else {
    _currentValue = value;
  }
  _targetValue = value;
  ApplyCurrentValue();
  SetEnabled(_isRolling);
}

void RollingValueBinding::SetValueImmediate(float value) {
  Initialize();
  _isRolling = false;
  _currentValue = _targetValue = value;
  ApplyCurrentValue();
}

void RollingValueBinding::HandleFrame() {
  if (!_isRolling) return SetEnabled(false);
  _elapsedTime += Engine::Time::Delta();
  const bool isOver = _elapsedTime >= _duration;
  _currentValue = isOver ? _targetValue : Engine::Lerp(_startingValue, _targetValue, _elapsedTime / _duration);
  ApplyCurrentValue();
  if (isOver) Finish();
}

void RollingValueBinding::Finish() {
  _isRolling = false;
  SetEnabled(false);  // first, since a listener may start the next roll
  OnFinished.Raise();
}

void RollingValueBinding::ApplyCurrentValue() {
  const float value = RoundValue ? float(Engine::RoundEven(_currentValue)) : _currentValue;
  if (_text) {
    const auto& format = value > 0 ? PositiveStringFormat : value < 0 ? NegativeStringFormat : ZeroStringFormat;
    _text->Text = StringUtils::TryFormat(format, Digits(std::abs(value)));
    if (RoundValue && _valueCap >= 0) _text->Text += StringUtils::TryFormat("/{0}", _valueCap);
    if (!IgnoreColorOutlineChange) {
      FontColors::SetOutline(*_text, value > 0 ? PositiveOutlineColor : NegativeOutlineColor);
    }
  }
  if (_filledSprite) _filledSprite->FillAmount = value;
  if (_slider) _slider->SetValue(value);
}

std::string RollingValueBinding::Digits(float value) const {
  if (RoundValue)
    return StringUtils::ToUnitPresentation(Engine::RoundEven(value), MinimumNumberDigits, MaxNumberBeforeRound);
  if (value < 1000) return Engine::Any(std::round(value * 10) / 10).ToText();
  return StringUtils::ToUnitPresentation(std::to_string(int64_t(value)));
}

}  // namespace Quib
