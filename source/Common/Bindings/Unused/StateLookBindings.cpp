/*
 * Turns bound values into looks: a bool into an animator trigger or a colour, and a number into a
 * row of sprites. The animator and the stars are looked up once, at creation, and reused for each
 * value.
 */
#include "source/Common/Bindings/Unused/StateLookBindings.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(SpinButtonBehaviorBinding, Binding);
DESCRIBE(StarImageBinding, Binding, _activeSprite, _deactiveSprite);
DESCRIBE(ImageColorSwapper, Binding, _image, _activated, _deactivated);

void SpinButtonBehaviorBinding::HandleCreation() { _animator = Owner().FindAbove<Engine::Animator>(); }

void SpinButtonBehaviorBinding::SetValue(const Engine::Any& value) {
  if (_animator && value.Is<bool>()) _animator->SetTrigger(value.ToBool() ? "SetActive" : "SetInactive");
}

void StarImageBinding::HandleCreation() {
  for (Engine::Image* image : Owner().FindAllBelow<Engine::Image>(true)) images.emplace_back(image);
}

void StarImageBinding::SetValue(const Engine::Any& value) {
  const auto* count = value.As<int32_t>();
  if (!count) return;
  for (size_t i = 0; i < images.size(); ++i) {
    // With five images, a count of 3 lights the first three in the order found at creation; 0 or
    // less lights none, and 5 or more lights them all.
    if (images[i]) images[i]->Sprite = int32_t(i) < *count ? _activeSprite : _deactiveSprite;
  }
}

void ImageColorSwapper::SetValue(const Engine::Any& value) {
  if (_image) _image->Color = value.ToBool(true) ? _activated : _deactivated;
}

}  // namespace Quib
