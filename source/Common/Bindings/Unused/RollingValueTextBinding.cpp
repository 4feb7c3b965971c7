/*
 * Each new number restarts the count at 0, and the frame handler then moves the shown value
 * towards it until both are equal.
 */
#include "source/Common/Bindings/Unused/RollingValueTextBinding.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(RollingValueTextBinding, Binding, CountingTime, Format);

void RollingValueTextBinding::HandleEnable() { Reset(); }

void RollingValueTextBinding::Reset() {
  if (!_text) _text = Owner().Find<Engine::Label>();
  _targetValue = _currentValue = _elapsedCountingTime = 0;
  _shouldBeginCounting = false;
  ShowCurrentValue();
}

void RollingValueTextBinding::SetValue(const Engine::Any& value) {
  Reset();
  _shouldRoundValue = value.Is<int32_t>();
  // Another type of value leaves the text at 0 with no count running, since Reset has already run.
  if (!_shouldRoundValue && !value.Is<float>()) return;
  _targetValue = float(value.ToNumber());
  _shouldBeginCounting = true;
}

void RollingValueTextBinding::HandleFrame() {
  if (!_shouldBeginCounting) return;
  _elapsedCountingTime += Engine::Time::Delta();
  // Starts from the current value with a growing factor, so the steps aren't even: for 100 at 0.1
  // s a frame, it gives 10, 28, 49.6.
  _currentValue = Engine::Lerp(_currentValue, _targetValue, _elapsedCountingTime);
  _shouldBeginCounting = _currentValue != _targetValue;
  ShowCurrentValue();
}

void RollingValueTextBinding::ShowCurrentValue() {
  if (!_text) return;
  // The cast drops the fraction, so 49.6 is shown as 49.
  const Engine::Any shown = _shouldRoundValue ? Engine::Any(int32_t(_currentValue)) : Engine::Any(_currentValue);
  _text->Text = StringUtils::TryFormat(Format.empty() ? "{0}" : Format, shown);
}

}  // namespace Quib
