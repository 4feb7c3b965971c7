#pragma once

#include <string>

#include "engine/ui/Controls.h"
#include "source/Common/Util/MinMaxRangeData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// A value for a RollingValueBinding that contains more than the number.
struct RollingValueContext {
  float Value = 0;
  bool SetImmediate = false;
  float Cap = -1;  // shown after it; negative: none
  operator float() const { return Value; }
  bool operator==(const RollingValueContext&) const = default;
};

// Counts the number of a text to a new value, and moves the fill of an image or slider beside it. The larger the
// difference, the longer it takes. The component is enabled only while it counts.
class RollingValueBinding : public Binding {
 public:
  bool RoundValue = true;               // whole numbers, large ones in short
  bool WaitForActiveToAnimate = false;  // animates a value for an inactive object later, instead of showing it at once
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
