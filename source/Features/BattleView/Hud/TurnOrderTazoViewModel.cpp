#include "source/Features/BattleView/Hud/TurnOrderTazoViewModel.h"

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"

namespace Quib {

DESCRIBE(TurnOrderTazoViewModel, ViewModel, ShowStunned, ShowFrozen, ShowShocked, BackgroundColor, ShowDark, TazoScale,
         _characterTazo, PlayerTazoColor, EnemyTazoColor);

void TurnOrderTazoViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* context = data.As<TurnOrderTazoContext>();
  if (!context) return;
  const bool isOtherCharacter = !_context.CharacterAttributeData || !_context.Matches(*context);
  _context = *context;
  UpdateStatusEffects(*context);
  BackgroundColor = context->IsPlayer ? PlayerTazoColor : EnemyTazoColor;
  if (!isOtherCharacter || !context->CharacterAttributeData) return;
  _characterTazo->SetData(context->CharacterAttributeData);
  _characterTazo->OnShow();
}

void TurnOrderTazoViewModel::UpdateStatusEffects(const TurnOrderTazoContext& context) {
  ShowStunned = context.IsStunned;
  ShowFrozen = context.IsFrozen;
  ShowShocked = context.IsShocked;
}

}  // namespace Quib
