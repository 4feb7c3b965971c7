#include "source/Features/BattleView/Hud/HudBindings.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(SpriteBinding, Binding);
DESCRIBE(AnimationBinding, Binding, triggerName);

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

}  // namespace Quib
