#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"

namespace Quib {

// The disc of somebody who fights in the tower, with what the last battles have left of his health.
class EnduranceTowerStageTazoViewModel : public CharacterTazoViewModel {
 public:
  PropertyBinding<float> HealthBar;  // 0..1
  PropertyBinding<bool> HealthBarActive, IsAlive;

  void SetData(const Engine::Any& data) override;

 private:
  bool _isDefender = false;  // of the current stage, else one of the player's
  DESCRIBED(EnduranceTowerStageTazoViewModel)
};

}  // namespace Quib
