#pragma once

#include "source/Features/Teams/Slots/SelectionCharacterViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// Lights up a portrait as long as its character has tags that do something for the team, and tells them when it is tapped.
class SynergyTriggerCharacterViewModel : public SelectionCharacterViewModel {
 public:
  PropertyBinding<int32_t> SynergyAnimationIndex;  // 1: it is lit
  void HandleSelectionUpdated() override;
  void OnCharacterSelect();

 private:
  SynergyTrigger _trigger = SynergyTrigger::AllCharacter;  // of what kind he is
  TeamSelectionFacade::TagsByTarget _tagsByTarget;
  DESCRIBED(SynergyTriggerCharacterViewModel)
};

}  // namespace Quib
