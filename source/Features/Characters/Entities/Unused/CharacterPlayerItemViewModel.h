#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The progress of one of the player's characters, taken from its inventory item.
class CharacterPlayerItemViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> Quality, Level, CurrentLevelExperience, TotalExperience, EvolutionLevel;
  void SetData(const Engine::Any& data) override;  // a PlayerItemCharacter; anything else empties the view
  DESCRIBED(CharacterPlayerItemViewModel)
};

}  // namespace Quib
