#pragma once

#include <map>
#include <string>
#include <vector>

#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

// The player's progress with an achievement. Reaching it on a stage counts for all easier stages, too, and so does
// claiming the reward there.
struct ZaphAchievementLadder {
  std::vector<EZaphAchievementClaimState> States;  // by stage, the easiest first
  int32_t Top = -1;                                // the hardest stage on which the player has reached it; -1: none
};

// isClaimed: the stages on which the player has reached the achievement, and whether the reward there is claimed.
ZaphAchievementLadder LadderOf(const std::vector<std::string>& stages, const std::map<std::string, bool>& isClaimed);

}  // namespace Quib
