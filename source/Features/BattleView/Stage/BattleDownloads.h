#pragma once

#include "engine/core/Routine.h"

namespace Quib {

namespace Battle {
class VadovModel;
}

// What a battle needs of the content that isn't on the device yet.
struct BattleDownloads {
  // Not for what can't be fetched, nor without a connection: the battle then goes without it.
  static Engine::Routine WaitForAll(const Battle::VadovModel* model);
};

}  // namespace Quib
