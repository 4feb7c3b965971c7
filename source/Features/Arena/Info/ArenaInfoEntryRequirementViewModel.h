#pragma once

#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A condition for taking part in a tournament, in another colour until the player fulfils it.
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
