#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// How far one of the player's characters has come, as his inventory has it.
class CharacterPlayerItemViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> Quality, Level, CurrentLevelExperience, TotalExperience, EvolutionLevel;
  void SetData(const Engine::Any& data) override;  // a PlayerItemCharacter; of anything else it shows nothing
  DESCRIBED(CharacterPlayerItemViewModel)
};

}  // namespace Quib
