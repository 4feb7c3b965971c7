#pragma once

#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"

namespace Quib {

// What brings points on the stage. That the team's power multiplies them stands apart.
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
