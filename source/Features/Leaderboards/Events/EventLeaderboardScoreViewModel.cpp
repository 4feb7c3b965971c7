#include "source/Features/Leaderboards/Events/EventLeaderboardScoreViewModel.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(EventLeaderboardScoreViewModel, ViewModel, ScoreRuleText, ScoreRuleAmount);

void EventLeaderboardScoreViewModel::SetData(const Engine::Any& data) {
  const auto* rule = data.As<EventLeaderboardScore>();
  if (!rule) return;
  ScoreRuleText = The<LocalizationService>()->Localize(rule->LocalizationKey);
  ScoreRuleAmount = The<LocalizationService>()->Localize(rule->ScoreText);
}

}  // namespace Quib
