#include "source/Features/Characters/Popups/Unused/CharacterLevelUpViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterLevelUpViewModel, ViewModel, Requirement2Number, Requirement2Text, UpgradeLevel);

void CharacterLevelUpViewModel::OnShow() {
  ViewModel::OnShow();
  _potion = The<GameItemFacade>()->GetFirstOrDefaultItemByType<GIPotion>();
  if (!_potion) return;
  Requirement2Number = std::to_string(_potion->ExperiencePoints());
  Requirement2Text = std::to_string(The<InventoryFacade>()->GetItemQuantity(_potion->Id()));
}

void CharacterLevelUpViewModel::UpgradeLevel() {
  if (_potion) Morvent::MessageRouter::RaiseMessage(OnCharacterXpPotUsed{_potion->Id()});
}

}  // namespace Quib
