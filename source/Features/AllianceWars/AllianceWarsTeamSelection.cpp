#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/Team.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = ECharacterSelectionState;

std::optional<State> AllianceWarsSetAttackerContext::SelectionStateOf(const CharacterDataInfo& character) const {
  const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo();
  if (!war) return State::Available;
  if (war->AlreadyUsedAttackers.contains(character.GameItemId())) return State::AllianceWarsAttackerExhausted;
  const auto event = The<AllianceWarsFacade>()->GetCurrentEventData();
  const bool isExhausted =
      event && event->ExhaustDefenders && war->AlreadyUsedDefenders.contains(character.GameItemId());
  return isExhausted ? State::AllianceWarsDefenderExhausted : State::Available;
}

std::optional<HealthBarState> AllianceWarsSetAttackerContext::HealthBarOf(const GICharacterAttributeData& fighter,
                                                                          bool isDefender) const {
  const auto wars = The<AllianceWarsFacade>();
  if (!isDefender || !IsInvasion(wars->GetWarPhase())) return {};
  const auto node = wars->GetCurrentAttackedNode();
  HealthBarState health{.CurrentPercentageHp = 0, .IsAlive = fighter.IsAlive};
  if (fighter.IsAlive && node) {
    health.CurrentPercentageHp =
        100 * AllianceWarsFacade::GetCharacterCurrentPercentageHp(fighter, wars->GetNodeDefenseBuffsTotemData(*node));
  }
  return health;
}

std::optional<State> AllianceWarsSetDefendersContext::SelectionStateOf(const CharacterDataInfo& character) const {
  if (IsEditingTeam && TeamToLoad && TeamToLoad->HasCharacter(character.GameItemId())) return State::Available;
  const bool isDefending =
      NodeConfig && The<AllianceWarsFacade>()->IsCharacterDefending(NodeConfig->Id, character.GameItemId());
  return isDefending ? State::AllianceWarsSelected : State::Available;
}

}  // namespace Quib
