#include "source/Features/Teams/Slots/CharacterPersistentHpViewModel.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Self = CharacterPersistentHpViewModel;
using enum ETeamSelectionKind;

DESCRIBE(CharacterPersistentHpViewModel, CharacterComponentViewModel, HealthBar, HealthBarActive, IsAlive, HealState,
         HealPrice, ShowGemIcon, HealPriceIcon, RequestHeal, isDefender, showHealButton);

void CharacterPersistentHpViewModel::HandleEnable() {
  CharacterComponentViewModel::HandleEnable();
  const auto tower = The<EnduranceTowerFacade>();
  tower->OnEnduranceTowerStatesUpdated.Add(Engine::Bind<&Self::UpdateAllData>(this));
  tower->OnHealFailed.Add(Engine::Bind<&Self::UpdateHealButton>(this));
  UpdateAllData();
}
void CharacterPersistentHpViewModel::HandleDisable() {
  if (const auto tower = The<EnduranceTowerFacade>()) {
    tower->OnEnduranceTowerStatesUpdated.Remove(Engine::Bind<&Self::UpdateAllData>(this));
    tower->OnHealFailed.Remove(Engine::Bind<&Self::UpdateHealButton>(this));
  }
  CharacterComponentViewModel::HandleDisable();
}
void CharacterPersistentHpViewModel::HandleSetData(const std::shared_ptr<GICharacterAttributeData>&) {
  UpdateAllData();
}

void CharacterPersistentHpViewModel::UpdateAllData() {
  const ETeamSelectionKind kind = The<TeamSelectionFacade>()->CurrentTeamSelectionKind();
  if (kind == EnduranceTower) {
    ShowTowerHealth();
  } else if (kind == AllianceWars) {
    ShowWarHealth();
  } else {
    HealthBarActive = false;
  }
}

// ---- In the tower

void CharacterPersistentHpViewModel::ShowTowerHealth() {
  HealthBarActive = _data() != nullptr;
  if (!_data()) return;
  const auto health = The<EnduranceTowerFacade>()->GetHealthBarState(isDefender, *_data());
  HealthBar = float(health.CurrentPercentageHp) / 100;
  IsAlive = health.IsAlive;
  UpdateHealButton();
}

static bool IsInGems(const GIQuantifiedGameItemReference& price) {
  return price.ItemId == The<InventoryFacade>()->Currency.GemId;
}

void CharacterPersistentHpViewModel::UpdateHealButton() {
  const auto tower = The<EnduranceTowerFacade>();
  if (!showHealButton || !_data() || !tower->GetCurrentEventState()) return;
  const std::string& id = _data()->GameItem->Id();
  const auto price = tower->GetHealItem(*_data());
  if (!price) return QuibDebug::LogError("Could not get Heal Item with Id " + id);
  const auto* state = tower->GetCharacterStateForCurrentEvent(false, *_data());
  const bool isUnhurt = !state || (state->IsAlive && state->LostHp < 1);
  HealState = int32_t(tower->IsBeingHealed(id) ? EHealingStates::IsHealing
                      : isUnhurt               ? EHealingStates::IsReady
                                               : EHealingStates::CanHeal);
  HealPrice = std::to_string(price->Amount);
  ShowGemIcon = IsInGems(*price);
  HealPriceIcon = ShowGemIcon ? nullptr : The<GameItemFacade>()->GetGameItemById(price->ItemId);
}

void CharacterPersistentHpViewModel::RequestHeal() {
  const auto tower = The<EnduranceTowerFacade>();
  if (!_data() || !tower->GetCharacterStateForCurrentEvent(false, *_data())) return;
  const auto price = tower->GetHealItem(*_data());
  if (!price) return;
  if (IsInGems(*price) && !tower->CheckCanBuy(*price)) {
    return The<StoreLinkFacade>()->LinkToStore(EStoreElement::Gem, price->Amount);
  }
  HealState = int32_t(EHealingStates::IsHealing);
  tower->RequestHeal(*_data(), *price);
}

// ---- In a war

void CharacterPersistentHpViewModel::ShowWarHealth() {
  const auto wars = The<AllianceWarsFacade>();
  if (!IsInvasion(wars->GetWarPhase())) return;
  const auto& character = _data();
  IsAlive = character && character->IsAlive;
  HealthBarActive = character && isDefender;
  const auto node = wars->GetCurrentAttackedNode();
  HealthBar = IsAlive && isDefender && node ? AllianceWarsFacade::GetCharacterCurrentPercentageHp(
                                                  *character, wars->GetNodeDefenseBuffsTotemData(*node))
                                            : 0.f;
}

}  // namespace Quib
