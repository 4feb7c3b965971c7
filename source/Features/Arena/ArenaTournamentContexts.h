#pragma once

#include <memory>
#include <tuple>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class ArenaTournamentInfo;
class GICharacterAttributeData;
class GIItemDropEntity;
class TournamentCompetitorInfo;

// A row of a pool's ranking.
struct TournamentLobbyCompetitorContext {
  std::shared_ptr<TournamentCompetitorInfo> Competitor;
  int32_t Rank = 0;  // from 1
  int32_t BattlesDone = 0, TotalBattles = 0;
  bool IsCurrentPlayer = false;
  std::string TournamentId;
};

// An opponent, and a battle that the player may fight against them.
struct TournamentMatchmakingItemContext {
  std::shared_ptr<TournamentCompetitorInfo> Competitor;
  std::shared_ptr<ArenaTournamentInfo> TournamentInfo;
  std::vector<std::shared_ptr<GICharacterAttributeData>> Characters;  // the opponent's defenders
  bool IsBattleFinished = false;
  int64_t BattleScore = 0;
  int32_t TotalCharactersPower = 0;
  bool operator<(const TournamentMatchmakingItemContext& other) const {  // the order to fight in: weakest first
    return std::tuple(IsBattleFinished, TotalCharactersPower) <
           std::tuple(other.IsBattleFinished, other.TotalCharactersPower);
  }
};

// The player's result in a tournament.
struct ArenaClaimRewardsContext {
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  std::vector<TournamentLobbyCompetitorContext> Competitors;  // the first three, and the player
  int32_t PlayerPosition = 0;
  std::vector<std::shared_ptr<GIItemDropEntity>> Rewards;
  int32_t Masks = 0;  // won or lost
  bool ShowMasks = false;
  bool HasRewards() const { return !Rewards.empty(); }
  bool IsOnTop3() const { return PlayerPosition < 4; }
};

}  // namespace Quib
