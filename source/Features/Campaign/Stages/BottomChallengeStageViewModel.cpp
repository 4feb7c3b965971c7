#include "source/Features/Campaign/Stages/BottomChallengeStageViewModel.h"

#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BottomChallengeStageViewModel, BaseBottomStageViewModel, NotificationBadge, AttackAvailableBinding);

void BottomChallengeStageViewModel::UpdateStageEnabled(const Stage& stage) {
  BaseBottomStageViewModel::UpdateStageEnabled(stage);
  if (!stage) return;
  AttackAvailableBinding =
      stage->Act->Chapter->ChallengeRemainingCompletions > 0 && stage->RemainingCompletionsInPeriod > 0;
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<StageNotificationBadgeNode>(stage->StageId()));
}

void BottomChallengeStageViewModel::SelectStage(const Stage& stage) {
  The<CampaignBattleModeFacade>()->SelectStage(stage);
}

}  // namespace Quib
