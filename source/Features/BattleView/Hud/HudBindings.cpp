#include "source/Features/BattleView/Hud/HudBindings.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(SpriteBinding, Binding);
DESCRIBE(AnimationBinding, Binding, triggerName);
DESCRIBE(AnchoredTextBinding, TextBinding, fillImage, offset);

void SpriteBinding::HandleCreation() {
  Binding::HandleCreation();
  _image = Owner().Find<Engine::Image>();
}

void SpriteBinding::SetValue(const Engine::Any& value) {
  if (_image) _image->Sprite = value.As<Engine::Sprite>();
}

void AnimationBinding::HandleCreation() {
  Binding::HandleCreation();
  _animator = Owner().Find<Engine::Animator>();
}

void AnimationBinding::SetValue(const Engine::Any& value) {
  if (_animator && value.ToBool()) _animator->SetTrigger(triggerName);
}

void AnchoredTextBinding::HandleCreation() {
  TextBinding::HandleCreation();
  _rect = Owner().Find<Engine::UiRect>();
}

Engine::Vector2 AnchoredTextBinding::GetValueMsgPos() const {
  const Engine::Vector2 size = fillImage->GetRect().Size();
  const float end = size.X * fillImage->FillAmount;
  return {std::isnan(end) ? 0 : end, size.Y};
}

void AnchoredTextBinding::SetValue(const Engine::Any& value) {
  if (!fillImage) return;
  TextBinding::SetValue(value);
  _rect->AnchoredPosition = GetValueMsgPos() + offset;
}

}  // namespace Quib
