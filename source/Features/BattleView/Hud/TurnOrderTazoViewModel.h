#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/TurnOrderTazoContext.h"

namespace Quib {

class CharacterTazoViewModel;

// The portrait of one of the next turns.
class TurnOrderTazoViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowStunned, ShowFrozen, ShowShocked;
  PropertyBinding<Engine::Color> BackgroundColor;  // that of the fighter's side
  PropertyBinding<bool> ShowDark;                  // the fighter's turn isn't now
  PropertyBinding<Engine::Vector3> TazoScale;

  void SetData(const Engine::Any& data) override;  // a TurnOrderTazoContext
  const TurnOrderTazoContext& Context() const { return _context; }
  void UpdateStatusEffects(const TurnOrderTazoContext& context);
  void UpdateTazoHighlight(bool isHighlighted) { ShowDark = !isHighlighted; }
  void UpdateTazoScale(float scale) { TazoScale = Engine::Vector3{scale, scale, 1}; }

 private:
  Engine::Ref<CharacterTazoViewModel> _characterTazo;
  Engine::Color PlayerTazoColor{0, 0, 1}, EnemyTazoColor{1, 0, 0};
  TurnOrderTazoContext _context;
  DESCRIBED(TurnOrderTazoViewModel)
};

}  // namespace Quib
