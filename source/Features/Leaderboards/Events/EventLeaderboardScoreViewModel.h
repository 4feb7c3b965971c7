#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A rule of an event: what brings points, and how many.
class EventLeaderboardScoreViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> ScoreRuleText, ScoreRuleAmount;

  void SetData(const Engine::Any& data) override;  // an EventLeaderboardScore
  DESCRIBED(EventLeaderboardScoreViewModel)
};

}  // namespace Quib
