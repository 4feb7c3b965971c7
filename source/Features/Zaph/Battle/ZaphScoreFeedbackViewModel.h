#pragma once

#include "source/Features/BattleView/Hud/ScoreFeedbackViewModel.h"

namespace Quib {

// The score of a battle against an event's boss.
class ZaphScoreFeedbackViewModel : public ScoreFeedbackViewModel {
 protected:
  bool IsScored() const override;
  std::string PointsIcon() const override;
  DESCRIBED(ZaphScoreFeedbackViewModel)
};

}  // namespace Quib
