#include "source/Features/BattleView/Hud/CharacterBuffStackItem.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"
#include "source/Features/BattleView/Hud/VadovVfxIconConfig.h"

namespace Quib {

DESCRIBE(CharacterBuffStackItem, Engine::Component, BackgroundImage, IconImage, Outline, StackCounterText, Rest);

void CharacterBuffStackItem::SetData(const VadovVfxIconConfig& look, bool isNew) {
  BackgroundImage->Sprite = look.BuffBackground;
  BackgroundImage->Color = look.BuffBackgroundColor;
  BackgroundImage->Material = look.BuffBackgroundMaterial;
  IconImage->SetEnabled(look.BuffIcon != nullptr);
  IconImage->Sprite = look.BuffIcon;
  Outline->SetActive(look.outline);
  StackCounterText->Owner().SetActive(false);
  if (isNew) Play("New");
}

void CharacterBuffStackItem::ShowCount(int32_t count) {
  StackCounterText->Owner().SetActive(true);
  StackCounterText->Text = std::to_string(count);
}

void CharacterBuffStackItem::Play(const char* trigger) {
  const auto animator = Owner().Find<Engine::Animator>();
  animator->SetEnabled(true);
  animator->SetTrigger(trigger);
}

void CharacterBuffStackItem::Rest() { Owner().Find<Engine::Animator>()->SetEnabled(false); }

}  // namespace Quib
