#pragma once

#include <memory>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

namespace Battle {
struct IBattleAchievement;
}
namespace Client {
struct TBattleAchievement;
}

// The goals of a battle out of the server's records.
struct BattleAchievementThriftParser {
  static std::vector<std::shared_ptr<Battle::IBattleAchievement>> Parse(
      const std::vector<Client::TBattleAchievement>& achievements);
};

}  // namespace Quib
