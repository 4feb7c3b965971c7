/*
 * Turns the stages that have an entry of their own into a claim state for every stage, in a single
 * walk from the hardest stage down.
 */
#include "source/Features/Zaph/Achievements/ZaphAchievementLadder.h"

namespace Quib {

ZaphAchievementLadder LadderOf(const std::vector<std::string>& stages, const std::map<std::string, bool>& isClaimed) {
  using enum EZaphAchievementClaimState;
  ZaphAchievementLadder ladder;
  ladder.States.resize(stages.size());
  bool hasClaimed = false, hasAvailable = false;  // whether a harder stage has such a reward
  for (int32_t stage = int32_t(stages.size()) - 1; stage >= 0; --stage) {
    auto& state = ladder.States[size_t(stage)];
    const auto status = isClaimed.find(stages[size_t(stage)]);
    // Without an entry, a stage follows the harder ones. With stages a, b, c and just b in the
    // map, unclaimed, c is Unavailable, a is Available and Top is 1.
    if (status == isClaimed.end()) {
      state = hasClaimed ? Claimed : hasAvailable ? Available : Unavailable;
      continue;
    }
    state = status->second ? Claimed : Available;
    if (ladder.Top < 0) ladder.Top = stage;
    (status->second ? hasClaimed : hasAvailable) = true;
  }
  return ladder;
}

}  // namespace Quib
