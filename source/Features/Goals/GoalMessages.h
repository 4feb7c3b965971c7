#pragma once

namespace Quib {

// The claim of a goal, quest or achievement. Each start is followed by one finish.
struct ClaimGoalOrAchivementStartTransitionMessage {};
struct ClaimGoalOrAchivementFinishTransitionMessage {};

}  // namespace Quib
