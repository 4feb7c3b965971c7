#include "source/Features/BattleView/Hud/VadovCharacterTazoViewModel.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(VadovCharacterTazoViewModel, InitializableViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity,
         Power, Stars, TazoIndex, SkinModel, CharacterIconPath, IsRegionDoneLoading, IsArchetypeDoneLoading, RegionIcon,
         ArchetypeIcon);

void VadovCharacterTazoViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* character = data.As<Engine::Ref<Battle::VadovCharacter>>();
  _character = character ? *character : nullptr;
}

void VadovCharacterTazoViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Engine::NotBuilt("VadovCharacterTazoViewModel::OnShow");
}

}  // namespace Quib
