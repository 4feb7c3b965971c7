#include "source/Features/Teams/Slots/CharacterPersistentHpViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterPersistentHpViewModel, CharacterComponentViewModel, HealthBar, HealthBarActive, IsAlive, HealState,
         HealPrice, ShowGemIcon, HealPriceIcon, RequestHeal, isDefender, showHealButton);

void CharacterPersistentHpViewModel::HandleEnable() {
  CharacterComponentViewModel::HandleEnable();
  The<TeamSelectionFacade>()->OnHealthChanged.Add(Engine::Bind<&CharacterPersistentHpViewModel::UpdateAllData>(this));
  Morvent::MessageRouter::AddListener<InventoryItemsMessage>(
      Engine::Bind<&CharacterPersistentHpViewModel::HandleInventory>(this));
  UpdateAllData();
}
void CharacterPersistentHpViewModel::HandleDisable() {
  Morvent::MessageRouter::RemoveListener<InventoryItemsMessage>(
      Engine::Bind<&CharacterPersistentHpViewModel::HandleInventory>(this));
  if (const auto selection = The<TeamSelectionFacade>()) {
    selection->OnHealthChanged.Remove(Engine::Bind<&CharacterPersistentHpViewModel::UpdateAllData>(this));
  }
  CharacterComponentViewModel::HandleDisable();
}
void CharacterPersistentHpViewModel::HandleSetData(const std::shared_ptr<GICharacterAttributeData>&) {
  UpdateAllData();
}

void CharacterPersistentHpViewModel::HandleInventory(const InventoryItemsMessage&) {
  if (showHealButton) UpdateAllData();
}

void CharacterPersistentHpViewModel::UpdateAllData() {
  const auto health = The<TeamSelectionFacade>()->HealthBarOf(_data(), isDefender);
  HealthBarActive = health.has_value();
  if (!health) return;
  HealthBar = health->CurrentPercentageHp / 100;
  IsAlive = health->IsAlive;
  if (showHealButton) UpdateHealButton();
}

void CharacterPersistentHpViewModel::UpdateHealButton() {
  const auto healing = The<TeamSelectionFacade>()->CurrentContext()->HealingOf(*_data());
  if (!healing) return;
  HealState = int32_t(healing->State);
  HealPrice = StringUtils::ToUnitPresentationCommaOnly(healing->Price.Amount);
  ShowGemIcon = healing->Price.ItemId == The<InventoryFacade>()->Currency.GemId;
  HealPriceIcon = ShowGemIcon ? nullptr : The<GameItemFacade>()->GetGameItemById(healing->Price.ItemId);
}

void CharacterPersistentHpViewModel::RequestHeal() {
  const auto& context = The<TeamSelectionFacade>()->CurrentContext();
  if (context && _data()) context->Heal(*_data());
}

}  // namespace Quib
