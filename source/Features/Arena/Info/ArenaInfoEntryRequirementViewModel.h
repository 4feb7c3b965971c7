#pragma once

#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// What a tournament asks of the player, in another colour as long as he lacks it.
class ArenaInfoEntryRequirementViewModel : public ViewModelOf<Battle::ArenaEntryRequirement> {
 public:
  PropertyBinding<std::string> Description;
  PropertyBinding<Engine::Color> TextColor;

  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Color _colorRequirementMatch{0, 0, 0, 1}, _colorRequirementDoesNotMatch{1, 0, 0, 1};
  DESCRIBED(ArenaInfoEntryRequirementViewModel)
};

}  // namespace Quib
