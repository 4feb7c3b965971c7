#include "source/Common/Bindings/ColorBindings.h"

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Common/Bindings/FontColors.h"

namespace Quib {

DESCRIBE(ColorBinding, Binding);
DESCRIBE(ColorChannelBinding, Binding, _channel, _graphic);
DESCRIBE(ColorByActiveStateBinding, Binding, _activeColor, _deactiveColor, _r, _g, _b);
DESCRIBE(ImageColorSetBinding, Binding, _image, _topColorPropertyName, _centerColorPropertyName,
         _bottomColorPropertyName);
DESCRIBE(OutlineBinding, Binding, _outline);
DESCRIBE(ShadowBinding, Binding);

void ColorBinding::HandleCreation() { _graphic = Owner().Find<Engine::Graphic>(); }

void ColorBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (color && _graphic) _graphic->Color = *color;
}

void ColorChannelBinding::HandleCreation() {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
}

void ColorChannelBinding::SetValue(const Engine::Any& value) {
  const auto* share = value.As<float>();
  if (!share || !_graphic) return;
  if (_channel == EColorChannel::Red) _graphic->Color.R = *share;
  if (_channel == EColorChannel::Green) _graphic->Color.G = *share;
  if (_channel == EColorChannel::Blue) _graphic->Color.B = *share;
}

void ColorByActiveStateBinding::SetValue(const Engine::Any& value) {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
  if (!_graphic) return;
  const Engine::Color source = value.Is<bool>() && value.ToBool() ? _activeColor : _deactiveColor;
  Engine::Color& color = _graphic->Color;
  color = {_r ? source.R : color.R, _g ? source.G : color.G, _b ? source.B : color.B, 1};
}

void ImageColorSetBinding::SetValue(const Engine::Any& value) {
  const auto* colors = value.As<BgColorSet>();
  if (!colors || !_image || !_image->Material) return;
  Engine::Material& material = *_image->Material;
  material.Set(_topColorPropertyName, colors->Top);
  material.Set(_centerColorPropertyName, colors->Center);
  material.Set(_bottomColorPropertyName, colors->Bottom);
}

void OutlineBinding::HandleCreation() {
  if (!_outline) _outline = Owner().Find<Engine::Label>();
}

void OutlineBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (color && _outline) FontColors::SetOutline(*_outline, *color);
}

void ShadowBinding::HandleCreation() {
  _shadowComponents.clear();
  for (auto* shadow : Owner().FindAll<Engine::ShadowEffect>()) _shadowComponents.push_back(shadow);
}

void ShadowBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (!color) return;
  for (const auto& shadow : _shadowComponents) {
    if (shadow) shadow->Color = *color;
  }
}

}  // namespace Quib
