#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Quib {

class GIItemDropEntity;

// How many pieces of a character the player had before a reward, and has with it.
struct CharacterPiecesCounts {
  int32_t StartCountPieces = 0, EndCountPieces = 0;
};

// The rewards for a milestone of a tournament, kept until the player has seen them.
struct ArenaMilestoneReward {
  std::string Identifier;
  std::vector<std::shared_ptr<GIItemDropEntity>> Rewards;
  int32_t MilestoneNumber = 0;                               // from 1
  std::map<std::string, CharacterPiecesCounts> PiecesCount;  // by character id
};

}  // namespace Quib
