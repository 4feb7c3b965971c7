#include "source/Features/Teams/Slots/SynergyTriggerCharacterViewModel.h"

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(SynergyTriggerCharacterViewModel, SelectionCharacterViewModel, SynergyAnimationIndex, OnCharacterSelect,
         _trigger);

void SynergyTriggerCharacterViewModel::HandleSelectionUpdated() {
  _tagsByTarget.clear();
  if (_data()) _tagsByTarget = The<TeamSelectionFacade>()->GetTagsByTarget(_data()->GameItem->Id(), _trigger);
  SynergyAnimationIndex = _tagsByTarget.empty() ? 0 : 1;
}

void SynergyTriggerCharacterViewModel::OnCharacterSelect() {
  if (SynergyAnimationIndex != 1) return;
  The<TeamSelectionFacade>()->OnShowSynergiesTags.Raise(_tagsByTarget, /*calledByEnemyTazo=*/true);
}

}  // namespace Quib
