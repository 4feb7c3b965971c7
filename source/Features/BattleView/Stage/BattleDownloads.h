#pragma once

#include "engine/core/Routine.h"

namespace Quib {

namespace Battle {
class VadovModel;
}

// The downloads of a battle's background and characters.
struct BattleDownloads {
  // Also ends without a connection, or when no data has arrived for a while. Then the battle begins without the missing
  // files.
  static Engine::Routine WaitForAll(const Battle::VadovModel* model);
};

}  // namespace Quib
