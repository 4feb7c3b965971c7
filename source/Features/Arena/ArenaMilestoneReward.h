#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Features/Rewards/CharacterPiecesCounts.h"

namespace Quib {

class GIItemDropEntity;

// The rewards for a milestone of a tournament, kept until the player has seen them.
struct ArenaMilestoneReward {
  std::string Identifier;
  std::vector<std::shared_ptr<GIItemDropEntity>> Rewards;
  int32_t MilestoneNumber = 0;  // from 1
  PiecesByCharacter PiecesCount;
};

}  // namespace Quib
