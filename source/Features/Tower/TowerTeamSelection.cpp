#include "source/Features/Tower/TowerTeamSelection.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::optional<TeamHealth> EnduranceTowerSetAttackersContext::HealthOf(const Team& team) const {
  const auto tower = The<EnduranceTowerFacade>();
  const bool canFight = !tower->IsSomeCharacterDead(team) && !tower->IsSomeCharacterBeingHealed();
  return TeamHealth{canFight, team.GetNumberOfCharacters() > 0 && !tower->AreAllCharactersAtFullHealth(team)};
}

std::optional<HealthBarState> EnduranceTowerSetAttackersContext::HealthBarOf(const GICharacterAttributeData& fighter,
                                                                             bool isDefender) const {
  return The<EnduranceTowerFacade>()->GetHealthBarState(isDefender, fighter);
}

std::optional<Healing> EnduranceTowerSetAttackersContext::HealingOf(const GICharacterAttributeData& fighter) const {
  const auto tower = The<EnduranceTowerFacade>();
  if (!tower->GetCurrentEventState()) return {};
  const std::string& id = fighter.GameItem->Id();
  const auto price = tower->GetHealItem(fighter);
  if (!price) {
    QuibDebug::LogError("Could not get Heal Item with Id " + id);
    return {};
  }
  const auto* state = tower->GetCharacterStateForCurrentEvent(false, fighter);
  const bool isUnhurt = !state || (state->IsAlive && state->LostHp < 1);
  return Healing{tower->IsBeingHealed(id) ? EHealingStates::IsHealing
                 : isUnhurt               ? EHealingStates::IsReady
                                          : EHealingStates::CanHeal,
                 *price};
}

void EnduranceTowerSetAttackersContext::Heal(const GICharacterAttributeData& fighter) const {
  const auto tower = The<EnduranceTowerFacade>();
  const auto price = tower->GetHealItem(fighter);
  if (!price || !tower->GetCharacterStateForCurrentEvent(false, fighter)) return;
  if (price->ItemId == The<InventoryFacade>()->Currency.GemId && !tower->CheckCanBuy(*price)) {
    return The<StoreLinkFacade>()->LinkToStore(EStoreElement::Gem, price->Amount);
  }
  tower->RequestHeal(fighter, *price);
}

bool EnduranceTowerSetAttackersContext::CanFight(const std::string& characterId) const {
  const auto state = The<EnduranceTowerFacade>()->GetCurrentEventState();
  if (!state) return true;
  const auto character = state->PlayerCollection.find(characterId);
  return character == state->PlayerCollection.end() || character->second.IsAlive;
}

}  // namespace Quib
