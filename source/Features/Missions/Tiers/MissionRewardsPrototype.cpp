#include "source/Features/Missions/Tiers/MissionRewardsPrototype.h"

#include "engine/core/Time.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Missions/Prediction/IdleMissionRewardsFixture.h"

namespace Quib {

using Prediction::CustomFloat;
using Explained = Prediction::IdleMissionPredictionServiceDebug;

DESCRIBE(MissionRewardsTool, ViewModel, GenerateIdleMissionRewards, _seed, _lostTime, _claimTimestamp,
         _discardMockedGrantedRewards);
DESCRIBE(MissionRewardsPrototypeGraphic, Engine::Component, _sliders, _percentages);
DESCRIBE(MissionRewardsDebugTool, ViewModel, GenerateSingleReward, ClearRolls, TestRewardsGeneration,
         DebugGenerateIdleMissionRewards, ClearGraphic, _rollsCount, _min, _max, _timesToRoll, _expectedValue,
         _standardDeviation, _graphic, _tool);

// ---- The mission

Prediction::IdleMissionConfigAndState MissionRewardsTool::ConfigAndStateMock() const {
  return Prediction::MissionRewardsMock::GetMockedConfigAndState(_discardMockedGrantedRewards, _lostTime);
}

void MissionRewardsTool::GenerateIdleMissionRewards() {
  const auto mission = ConfigAndStateMock();
  const auto result = Prediction::IdleMissionPredictionService::GenerateIdleMissionRewards(
      mission, mission.EventStartTimestamp + _claimTimestamp * 1000, _seed, {}, "");
  for (const auto& [place, rewards] : result.GeneratedRewards) {
    for (const auto& [item, amount] : rewards) QuibDebug::LogFormat("Slot {0}: {1} {2}", place, amount, item);
  }
}

// ---- The graphic

void MissionRewardsPrototypeGraphic::SetSliderPanel(int32_t index, float percentage) {
  if (index < 0 || size_t(index) >= std::min(_sliders.size(), _percentages.size())) return;
  _sliders[size_t(index)]->SetValue(percentage);
  _percentages[size_t(index)]->Text = Engine::Format("{0:F2}%", percentage * 100);
}

void MissionRewardsPrototypeGraphic::Reset() {
  for (size_t i = 0; i < _sliders.size(); ++i) SetSliderPanel(int32_t(i), 0);
}

// ---- The draws

Prediction::RewardSampleData MissionRewardsDebugTool::SampleData() const {
  return {_min, _max, CustomFloat(_expectedValue), CustomFloat(_standardDeviation)};
}

void MissionRewardsDebugTool::GenerateSingleReward() {
  const int32_t reward = Explained::GenerateSingleReward(SampleData(), int32_t(_tool->Seed()), _rollsCount);
  QuibDebug::LogFormat("Roll {0}: {1}", _rollsCount++, reward);
}

void MissionRewardsDebugTool::TestRewardsGeneration() {
  const double start = Engine::Time::Real();
  const auto counts = Explained::GenerateRewards(SampleData(), int32_t(_tool->Seed()), _timesToRoll);
  QuibDebug::LogFormat("{0} rewards in {1:F3} s", _timesToRoll, Engine::Time::Real() - start);
  for (const auto& [value, count] : counts) _graphic->SetSliderPanel(value, float(count) / float(_timesToRoll));
}

void MissionRewardsDebugTool::DebugGenerateIdleMissionRewards() {
  const double start = Engine::Time::Real();
  const auto mission = _tool->ConfigAndStateMock();
  Explained::Amounts granted;
  std::vector<std::string> messages;
  Explained::GenerateIdleMissionRewards(mission, mission.EventStartTimestamp + _tool->ClaimTimestamp() * 1000,
                                        int32_t(_tool->Seed()), granted, messages);
  for (const std::string& message : messages) QuibDebug::Log(message);
  QuibDebug::LogFormat("Explained in {0:F3} s", Engine::Time::Real() - start);
}

}  // namespace Quib
