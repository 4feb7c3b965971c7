#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionServiceDebug.h"

// The screen on which developers try out how a mission's rewards are drawn. The results are written to the log.
namespace Quib {

// The mission that is played: a day's event with three characters.
class MissionRewardsTool : public ViewModel {
 public:
  int64_t Seed() const { return _seed; }
  int64_t ClaimTimestamp() const { return _claimTimestamp; }  // seconds since the event began
  Prediction::IdleMissionConfigAndState ConfigAndStateMock() const;
  void GenerateIdleMissionRewards();

 private:
  int64_t _seed = 0;
  int64_t _lostTime = 0;                      // seconds in which each place has earned nothing
  int64_t _claimTimestamp = 0;                // seconds, too
  bool _discardMockedGrantedRewards = false;  // takes off what the places have already brought
  DESCRIBED(MissionRewardsTool)
};

// How large the share of each value is, from 0 on.
class MissionRewardsPrototypeGraphic : public Engine::Component {
 public:
  // 1: the full height; an index beyond the last slider is ignored.
  void SetSliderPanel(int32_t index, float percentage);
  void Reset();

 private:
  std::vector<Engine::Ref<Engine::Slider>> _sliders;
  std::vector<Engine::Ref<Engine::Label>> _percentages;
  DESCRIBED(MissionRewardsPrototypeGraphic)
};

// Draws one reward, alone or many times, and has the prediction explained.
class MissionRewardsDebugTool : public ViewModel {
 public:
  void GenerateSingleReward();  // continues the same random sequence
  void ClearRolls() { _rollsCount = 0; }
  void TestRewardsGeneration();
  void DebugGenerateIdleMissionRewards();
  void ClearGraphic() { _graphic->Reset(); }

 private:
  Prediction::RewardSampleData SampleData() const;

  int32_t _rollsCount = 0, _min = 0, _max = 0, _timesToRoll = 0;
  float _expectedValue = 0, _standardDeviation = 1;
  Engine::Ref<MissionRewardsPrototypeGraphic> _graphic;
  Engine::Ref<MissionRewardsTool> _tool;
  DESCRIBED(MissionRewardsDebugTool)
};

}  // namespace Quib
