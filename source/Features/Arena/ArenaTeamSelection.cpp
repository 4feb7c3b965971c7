#include "source/Features/Arena/ArenaTeamSelection.h"

#include <algorithm>

#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"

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

}  // namespace Quib
