#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"

namespace Quib {

// The disc of a character in the tower, with the health that the last battles have left.
class EnduranceTowerStageTazoViewModel : public CharacterTazoViewModel {
 public:
  PropertyBinding<float> HealthBar;  // 0..1
  PropertyBinding<bool> HealthBarActive, IsAlive;

  void SetData(const Engine::Any& data) override;

 private:
  bool _isDefender = false;  // true: a defender of the current stage; false: a character of the player
  DESCRIBED(EnduranceTowerStageTazoViewModel)
};

}  // namespace Quib
