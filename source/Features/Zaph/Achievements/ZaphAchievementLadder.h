#pragma once

#include <map>
#include <string>
#include <vector>

#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

// How far the player is with an achievement. Whoever has it on a stage has it on all easier ones; whoever was rewarded
// for it there was rewarded for those, too.
struct ZaphAchievementLadder {
  std::vector<EZaphAchievementClaimState> States;  // by stage, the easiest first
  int32_t Top = -1;                                // the hardest stage on which he has it; -1: none
};

// isClaimed: by stage, where he has it.
ZaphAchievementLadder LadderOf(const std::vector<std::string>& stages, const std::map<std::string, bool>& isClaimed);

}  // namespace Quib
