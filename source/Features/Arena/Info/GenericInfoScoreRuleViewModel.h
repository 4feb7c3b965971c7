#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

namespace Battle {
struct IScoringRule;
}

// A rule that gives points in a battle, and how many.
class GenericInfoScoreRuleViewModel : public ViewModelOf<Battle::IScoringRule> {
 public:
  PropertyBinding<std::string> LocalizationKey;
  PropertyBinding<int32_t> Points;

  void OnShow() override;
  void OnHide() override;
  DESCRIBED(GenericInfoScoreRuleViewModel)
};

}  // namespace Quib
