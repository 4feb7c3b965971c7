/*
 * Holds the engine's time scale at the slider's value: ValueChanged reads it, OnValueChanged
 * stores and applies it at once, and HandleFrame applies it again in each frame.
 */
#include "source/Common/Components/Unused/SpeedUpGame.h"

#include "engine/ui/Controls.h"

namespace Quib {

DESCRIBE(SpeedUpGame, Engine::Component, _slider, _textDisplay, _currentSpeed, ValueChanged);

void SpeedUpGame::HandleFrame() { Engine::Time::SetScale(_currentSpeed); }
// Otherwise the last scale would outlast this component.
void SpeedUpGame::HandleDisable() { Engine::Time::SetScale(1); }

void SpeedUpGame::ValueChanged() {
  if (!_slider) return;
  OnValueChanged(_slider->Value());
  if (_textDisplay) _textDisplay->Text = Engine::Any(_slider->Value()).ToText();
}

void SpeedUpGame::OnValueChanged(float value) {
  _currentSpeed = value;
  Engine::Time::SetScale(value);
}

}  // namespace Quib
