#pragma once

#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"

namespace Quib::Prediction {

// A day's event with three characters, each with all kinds of rewards: for trying the prediction out.
struct IdleMissionRewardsFixture {
  static constexpr const char* CharacterPieceGroup = "character_pieces";

  static IdleMissionConfigAndState GetMockedConfigAndState(bool hasGrantedRewards);
  static IdleMissionConfigAndState GetMockedConfigAndStateWithGrantedRewards() { return GetMockedConfigAndState(true); }
};

// The same with a vault that holds the whole day, and characters who have lost time.
struct MissionRewardsMock {
  static IdleMissionConfigAndState GetMockedConfigAndState(bool hasGrantedRewards, int64_t lostSeconds);
};

}  // namespace Quib::Prediction
