#pragma once

#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

struct GachaDrop;

ENUM(EGachaDropOrderGroup, JackpotCharacterPiece = 0, JackpotMaterial = 1, JackpotGadget = 2, CharacterPiece = 3,
     Material = 4, Gadget = 5, Unknown = 6, Count = 7);

// Sorts the prizes of several spins: jackpots first, then characters by their rarity, then others; equal prizes stand
// together.
void SortGachaDrops(std::vector<std::shared_ptr<GachaDrop>>& drops);

}  // namespace Quib
