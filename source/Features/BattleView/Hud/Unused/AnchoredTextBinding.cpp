#include "source/Features/BattleView/Hud/Unused/AnchoredTextBinding.h"

namespace Quib {

DESCRIBE(AnchoredTextBinding, TextBinding, fillImage, offset);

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
