#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// The points that a rule has given in a battle.
struct ArenaScoringResult {
  std::string Text;  // localized
  int32_t Points = 0;
};

class ArenaBattleLogInfoScoreRuleViewModel : public ViewModelOf<ArenaScoringResult> {
 public:
  PropertyBinding<std::string> LocalizationKey, Points;
  PropertyBinding<Engine::Color> TextColor;

  void OnShow() override;

 private:
  Engine::Color _positiveTextColor{0, 0, 0, 1};
  DESCRIBED(ArenaBattleLogInfoScoreRuleViewModel)
};

}  // namespace Quib
