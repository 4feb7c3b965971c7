#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

struct GISlotRule;

// Characters are listed in this order of their states.
ENUM(ECharacterSelectionState, Available = 0, BlockedByRules = 1, CanUnlock = 2, NotUnlocked = 3, Selected = 4,
     CrateDefender = 5, IsArenaDefender = 6, AllianceWarsSelected = 7, AllianceWarsDefenderExhausted = 8,
     AllianceWarsAttackerExhausted = 9, ArenaAttackerExhausted = 10, IdleMissionsUnsourceable = 11);

// Whether a character can be put into the team that is being chosen, and if not, why.
struct CharacterSelectionInfo {
  ECharacterSelectionState State = ECharacterSelectionState::Available;
  // A rule that allows the character, but at a higher level; none: there is no such rule.
  std::shared_ptr<const GISlotRule> TriggeredRule;
  bool IsInInitialGroup = false;  // sorted by Trending, the character is listed before all others
  int32_t InitialPriority = 0;
};

}  // namespace Quib
