#pragma once

#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"

namespace Quib {

// Lists what brings points on the stage. The rule that the team's power multiplies the points is shown separately.
class ZaphStageInfoTabScoringRules : public ZaphStageInfoTab {
 public:
  using Rules = std::vector<std::shared_ptr<Battle::IScoringRule>>;
  PropertyBinding<Rules> ScoringRules;
  PropertyBinding<std::string> TeamPowerMultiplierRuleDescription;  // a key
  PropertyBinding<bool> ShowTeamPowerMultiplierRule;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  int32_t GetTabId() const override { return int32_t(EZaphStageInfoPopupTab::ScoringRules); }
  void OnDismiss() override;

 protected:
  void ShowStage(const Stage& stage) override;
  DESCRIBED(ZaphStageInfoTabScoringRules)
};

}  // namespace Quib
