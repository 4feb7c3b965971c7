/*
 * Copies the progress of a PlayerItemCharacter into bindings at each SetData. Later changes to the
 * item show only after another call.
 */
#include "source/Features/Characters/Entities/Unused/CharacterPlayerItemViewModel.h"

#include "source/Game/Inventory/Items/PlayerItemKinds.h"

namespace Quib {

DESCRIBE(CharacterPlayerItemViewModel, ViewModel, Quality, Level, CurrentLevelExperience, TotalExperience,
         EvolutionLevel);

void CharacterPlayerItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  // Comes before the type check, so other data leaves no numbers of the previous character.
  ClearBindings();
  const auto item = data.TryShare<PlayerItemCharacter>();
  if (!item) return;
  Quality = item->Quality;
  Level = item->Level;
  CurrentLevelExperience = item->CurrentLevelExperience;
  TotalExperience = item->TotalExperience;
  EvolutionLevel = item->EvolutionLevel;
}

}  // namespace Quib
