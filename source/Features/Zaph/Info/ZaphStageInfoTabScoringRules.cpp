#include "source/Features/Zaph/Info/ZaphStageInfoTabScoringRules.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

DESCRIBE(ZaphStageInfoTabScoringRules, ZaphStageInfoTab, ScoringRules, TeamPowerMultiplierRuleDescription,
         ShowTeamPowerMultiplierRule, PointsImagePath);

void ZaphStageInfoTabScoringRules::ShowStage(const Stage& stage) {
  DownloadableAssetHelper::DownloadAndFillRawImage(stage->RelatedEvent->ScorePointsIconPath, this, PointsImagePath);
  Rules rules = stage->ScoringRules;
  std::erase(rules, nullptr);  // rules that this version of the game doesn't know
  const auto multiplier = std::ranges::find_if(
      rules, [](const auto& rule) { return dynamic_cast<Battle::TeamPowerMultiplierScoringRule*>(rule.get()); });
  ShowTeamPowerMultiplierRule = multiplier != rules.end();
  TeamPowerMultiplierRuleDescription = multiplier == rules.end() ? "" : (*multiplier)->ScoringRuleLocalizationKey();
  if (multiplier != rules.end()) rules.erase(multiplier);
  ScoringRules = rules;
}

void ZaphStageInfoTabScoringRules::OnDismiss() {
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
  ScoringRules.Clear();
}

}  // namespace Quib
