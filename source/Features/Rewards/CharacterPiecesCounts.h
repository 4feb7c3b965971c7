#pragma once

#include <map>
#include <string>

namespace Quib {

// How many pieces of a character the player had before a reward, and has with it.
struct CharacterPiecesCounts {
  int32_t StartCountPieces = 0, EndCountPieces = 0;
};
using PiecesByCharacter = std::map<std::string, CharacterPiecesCounts>;  // by character id

}  // namespace Quib
