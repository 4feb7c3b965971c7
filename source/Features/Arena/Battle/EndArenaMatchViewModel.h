#pragma once

#include "source/Features/BattleModes/End/EndScoreMatchViewModel.h"

namespace Quib {

class ArenaBattleModeFacade;

// The end of a tournament's battle.
class EndArenaMatchViewModel : public EndScoreMatchViewModel {
 public:
  PropertyBinding<bool> Star1, Star2, Star3;

  void Initialize() override;
  void OnShow() override;
  void OnClick();

 private:
  void OnEndMatchResponse() { ContinueButtonInteractable = true; }

  Engine::Ref<ArenaBattleModeFacade> _arenaBattles;
  DESCRIBED(EndArenaMatchViewModel)
};

}  // namespace Quib
