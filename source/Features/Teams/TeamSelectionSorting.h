#pragma once

#include "engine/core/Type.h"
#include "source/Features/Teams/TeamSelectionStrategy.h"

namespace Quib {

ENUM(ESortingOptions, Power = 0, Featured = 1, Rank = 2, LevelUp = 3, TuneUp = 4, Rarity = 5, Trending = 6);

// The orders in which the characters for a team can be listed.
struct TeamSelectionSorting {
  // Characters who can be chosen come first, by Trending after those of the initial group. Those already in the team
  // are removed. Equal ones keep their order.
  static void Sort(ESortingOptions option, TeamSelectionStrategy::Strengths& characters,
                   const TeamSelectionFacade& facade);
};

}  // namespace Quib
