/*
 * Puts values into the colour of the graphic on the binding's object: either a whole colour, or
 * one of two authored colours chosen by a flag.
 */
#include "source/Common/Bindings/ColorBindings.h"

#include "source/Common/Bindings/FontColors.h"

namespace Quib {

DESCRIBE(ColorBinding, Binding);
DESCRIBE(ColorByActiveStateBinding, Binding, _activeColor, _deactiveColor, _r, _g, _b);

void ColorBinding::HandleCreation() { _graphic = Owner().Find<Engine::Graphic>(); }

void ColorBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (color && _graphic) _graphic->Color = *color;
}

void ColorByActiveStateBinding::SetValue(const Engine::Any& value) {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
  if (!_graphic) return;
  // A value that isn't a bool picks _deactiveColor. With only _r set, a source red of 1 turns
  // (0.2, 0.5, 0.7) into (1, 0.5, 0.7).
  const Engine::Color source = value.Is<bool>() && value.ToBool() ? _activeColor : _deactiveColor;
  Engine::Color& color = _graphic->Color;
  color = {_r ? source.R : color.R, _g ? source.G : color.G, _b ? source.B : color.B, 1};
}

}  // namespace Quib
