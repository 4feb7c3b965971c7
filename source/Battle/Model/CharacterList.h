#pragma once

#include "source/Battle/Common/BattlePooledList.h"

namespace Quib::Battle {

class VadovCharacter;
using CharacterList = BattlePooledList<VadovCharacter*>;

}  // namespace Quib::Battle
