#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}

// The portrait of a fighter.
class VadovCharacterTazoViewModel : public InitializableViewModel, public PortraitNumbers {
 public:
  PropertyBinding<std::string> RegionIcon, ArchetypeIcon;  // the names of the tags; empty: none

  void SetData(const Engine::Any& data) override;  // a Battle::VadovCharacter
  void OnShow() override;

 private:
  Engine::Ref<Battle::VadovCharacter> _character;
  DESCRIBED(VadovCharacterTazoViewModel)
};

}  // namespace Quib
