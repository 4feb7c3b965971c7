#pragma once

#include "engine/core/Type.h"
#include "source/Features/Teams/TeamSelectionStrategy.h"

namespace Quib {

ENUM(ESortingOptions, Power = 0, Featured = 1, Rank = 2, LevelUp = 3, TuneUp = 4, Rarity = 5, Trending = 6);

// The orders in which a player looks through those whom he can choose for a team.
struct TeamSelectionSorting {
  // Whoever can be chosen comes first, whoever is in the team goes. Those who are equal stay as they stood.
  static void Sort(ESortingOptions option, TeamSelectionStrategy::Strengths& characters,
                   const TeamSelectionFacade& facade);
};

}  // namespace Quib
