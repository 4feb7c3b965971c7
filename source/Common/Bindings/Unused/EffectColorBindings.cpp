/*
 * Passes bound colours on to graphics, materials, label outlines and shadows. Channel and outline
 * bindings fall back to a component on their own object, the image has to be assigned, and the
 * shadow binding collects every shadow effect on its object at creation. Values of an unexpected
 * type are ignored.
 */
#include "source/Common/Bindings/Unused/EffectColorBindings.h"

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Common/Bindings/FontColors.h"

namespace Quib {

DESCRIBE(ColorChannelBinding, Binding, _channel, _graphic);
DESCRIBE(ImageColorSetBinding, Binding, _image, _topColorPropertyName, _centerColorPropertyName,
         _bottomColorPropertyName);
DESCRIBE(OutlineBinding, Binding, _outline);
DESCRIBE(ShadowBinding, Binding);

void ColorChannelBinding::HandleCreation() {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
}

void ColorChannelBinding::SetValue(const Engine::Any& value) {
  const auto* share = value.As<float>();
  if (!share || !_graphic) return;
  // Only the chosen channel is written; the other two and the alpha keep their values.
  if (_channel == EColorChannel::Red) _graphic->Color.R = *share;
  if (_channel == EColorChannel::Green) _graphic->Color.G = *share;
  if (_channel == EColorChannel::Blue) _graphic->Color.B = *share;
}

void ImageColorSetBinding::SetValue(const Engine::Any& value) {
  const auto* colors = value.As<BgColorSet>();
  if (!colors || !_image || !_image->Material) return;
  // Writes into the material that the image refers to, so anything else drawn with the same
  // material object changes too.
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
  // Cleared first, so that another call does not list the effects twice.
  _shadowComponents.clear();
  for (auto* shadow : Owner().FindAll<Engine::ShadowEffect>()) _shadowComponents.push_back(shadow);
}

void ShadowBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (!color) return;
  for (const auto& shadow : _shadowComponents) {
    // An effect may have been destroyed since it was collected.
    if (shadow) shadow->Color = *color;
  }
}

}  // namespace Quib
