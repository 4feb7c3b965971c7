#include "source/Features/Teams/ModeTeamSelectionContexts.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Teams/Team.h"

namespace Quib {

using State = ECharacterSelectionState;

// A character who defends the player in a tournament can't attack in it.
std::optional<State> SetAttackerArenaTeamSelectionContext::Judge(const CharacterDataInfo& character) const {
  if (!TournamentInfo) return std::nullopt;
  const std::string& id = character.GameItemId();
  if (TournamentInfo->ExhaustAttackers && TournamentInfo->BattleInfo) {
    const auto& used = TournamentInfo->BattleInfo->UsedAttackers;
    if (std::ranges::find(used, id) != used.end()) return State::ArenaAttackerExhausted;
  }
  if (!TournamentInfo->Leaderboard) return std::nullopt;
  const auto& competitors = TournamentInfo->Leaderboard->Competitors();
  const auto player = std::ranges::find_if(competitors, [](const auto& one) { return one->IsCurrentPlayer(); });
  if (player == competitors.end()) return std::nullopt;
  const auto& defenders = (*player)->Defenders;
  const bool isDefender = std::ranges::find(defenders, id, &Arena::Character::Id) != defenders.end();
  return isDefender ? State::IsArenaDefender : State::Available;
}

static Engine::Ref<AllianceWarsFacade> Wars() {
  return Glidan::ServiceFactory::Instance().Resolve<AllianceWarsFacade>();
}

std::optional<State> AllianceWarsSetAttackerContext::Judge(const CharacterDataInfo& character) const {
  const auto war = Wars()->GetWarGroupStateInfo();
  if (!war) return State::Available;
  if (war->AlreadyUsedAttackers.contains(character.GameItemId())) return State::AllianceWarsAttackerExhausted;
  const auto event = Wars()->GetCurrentEventData();
  const bool isExhausted =
      event && event->ExhaustDefenders && war->AlreadyUsedDefenders.contains(character.GameItemId());
  return isExhausted ? State::AllianceWarsDefenderExhausted : State::Available;
}

std::optional<State> AllianceWarsSetDefendersContext::Judge(const CharacterDataInfo& character) const {
  if (IsEditingTeam && TeamToLoad && TeamToLoad->HasCharacter(character.GameItemId())) return State::Available;
  const bool isDefending = NodeConfig && Wars()->IsCharacterDefending(NodeConfig->Id, character.GameItemId());
  return isDefending ? State::AllianceWarsSelected : State::Available;
}

}  // namespace Quib
