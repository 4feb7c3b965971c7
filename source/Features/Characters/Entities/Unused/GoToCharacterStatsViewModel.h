#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

// Leads from a view of a character to the character's screen.
class GoToCharacterStatsViewModel : public CharacterComponentViewModel {
 public:
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>&) override {}
  void GoToCharacterStats();
  DESCRIBED(GoToCharacterStatsViewModel)
};

}  // namespace Quib
