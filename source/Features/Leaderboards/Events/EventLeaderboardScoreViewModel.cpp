#include "source/Features/Leaderboards/Events/EventLeaderboardScoreViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"

namespace Quib {

DESCRIBE(EventLeaderboardScoreViewModel, ViewModel, ScoreRuleText, ScoreRuleAmount);

void EventLeaderboardScoreViewModel::SetData(const Engine::Any& data) {
  const auto* rule = data.As<EventLeaderboardScore>();
  if (!rule) return;
  ScoreRuleText = Localized(rule->LocalizationKey);
  ScoreRuleAmount = Localized(rule->ScoreText);
}

}  // namespace Quib
