#pragma once

#include "engine/core/Routine.h"

namespace Quib {

namespace Battle {
class VadovModel;
}

// The downloads of a battle's background and characters.
struct BattleDownloads {
  // Ends without a connection, or when nothing has come in for a while: the battle then goes without what is missing.
  static Engine::Routine WaitForAll(const Battle::VadovModel* model);
};

}  // namespace Quib
