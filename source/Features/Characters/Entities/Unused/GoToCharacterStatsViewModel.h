#pragma once

#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

namespace Quib {

// Leads from whatever shows a character to his screen.
class GoToCharacterStatsViewModel : public CharacterComponentViewModel {
 public:
  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>&) override {}
  void GoToCharacterStats();
  DESCRIBED(GoToCharacterStatsViewModel)
};

}  // namespace Quib
