#pragma once

#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Common/VadovGameplayException.h"

namespace Quib::Battle {

class VadovCharacter;
using CharacterList = BattlePooledList<VadovCharacter*>;

// Before the first turn nobody is its owner and nobody is selected: the targets' list then holds an empty place. Whoever
// looks at a target asks here first, so that only the skill fails.
inline VadovCharacter& CheckTarget(VadovCharacter* target) {
  if (!target) throw VadovGameplayException("A skill aims at somebody before anybody is chosen.");
  return *target;
}

}  // namespace Quib::Battle
