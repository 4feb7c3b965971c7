#pragma once

#include <string>

#include "engine/ui/Controls.h"
#include "source/Common/Util/MinMaxRangeData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// A value for a RollingValueBinding with more to say than the number.
struct RollingValueContext {
  float Value = 0;
  bool SetImmediate = false;
  float Cap = -1;  // shown after it; negative: none
  operator float() const { return Value; }
  bool operator==(const RollingValueContext&) const = default;
};

// Rolls the number that a text shows, and the fill of an image or slider beside it, to a new value: the longer the way,
// the longer it takes. It is enabled while it rolls.
class RollingValueBinding : public Binding {
 public:
  bool RoundValue = true;               // whole numbers, large ones in short
  bool WaitForActiveToAnimate = false;  // a value for an inactive object rolls later; else it is there at once
  bool UseFixedStartingValue = false;
  float FixedStartingValue = 0;
  bool IgnoreColorOutlineChange = false;
  MinMaxRangeData RollingDuration{3, 10};  // seconds
  int32_t MinimumNumberDigits = 0, MaxNumberBeforeRound = 0;
  std::string PositiveStringFormat = "{0}", ZeroStringFormat = "{0}", NegativeStringFormat = "-{0}";
  Engine::Color PositiveOutlineColor, NegativeOutlineColor;  // the second one for zero, too
  Engine::AuthoredEvent<> OnFinished;

  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;
  void RollTo(float value);
  void SetValueImmediate(float value);
  void Finish();

 private:
  void Initialize();
  void ApplyCurrentValue();
  std::string Digits(float value) const;  // without sign

  int32_t _minLerpRange = 100, _maxLerpRange = 100000;  // differences that take the shortest and the longest time

  Engine::Ref<Engine::Label> _text;
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::Image> _filledSprite;
  bool _initialized = false;
  bool _isRolling = false;
  float _startingValue = 0, _currentValue = 0, _targetValue = 0;
  float _duration = 0, _elapsedTime = 0;
  float _valueCap = -1;
  DESCRIBED(RollingValueBinding)
};

}  // namespace Quib
