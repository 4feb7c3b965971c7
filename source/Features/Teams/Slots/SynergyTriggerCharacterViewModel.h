#pragma once

#include "source/Features/Teams/Slots/SelectionCharacterViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// Highlights a portrait whose character causes synergies in the team. A tap shows the tags that cause them.
class SynergyTriggerCharacterViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<int32_t> SynergyAnimationIndex;  // 1: the portrait is highlighted
  void HandleSelectionUpdated() override;
  void OnCharacterSelect();

 private:
  SynergyTrigger _trigger = SynergyTrigger::AllCharacter;  // whether the character is a member of the team or an enemy
  TeamSelectionFacade::TagsByTarget _tagsByTarget;
  DESCRIBED(SynergyTriggerCharacterViewModel)
};

}  // namespace Quib
