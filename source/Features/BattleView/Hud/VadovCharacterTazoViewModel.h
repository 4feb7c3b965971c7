#pragma once

#include "engine/render/Texture.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}

// The disc of somebody who fights.
class VadovCharacterTazoViewModel : public InitializableViewModel, public PortraitNumbers {
 public:
  PropertyBinding<std::string> CharacterIconPath;
  PropertyBinding<bool> IsRegionDoneLoading, IsArchetypeDoneLoading;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RegionIcon, ArchetypeIcon;

  void SetData(const Engine::Any& data) override;  // an Engine::Ref<Battle::VadovCharacter>
  void OnShow() override;

 private:
  Engine::Ref<Battle::VadovCharacter> _character;
  DESCRIBED(VadovCharacterTazoViewModel)
};

}  // namespace Quib
