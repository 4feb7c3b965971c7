/*
 * Tells the shared score display whether it applies and which icon the points have, both from the
 * ZaphBattleModeFacade.
 */
#include "source/Features/Zaph/Battle/ZaphScoreFeedbackViewModel.h"

#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphScoreFeedbackViewModel, ScoreFeedbackViewModel);

bool ZaphScoreFeedbackViewModel::IsScored() const {
  // A missing facade counts as no battle in progress.
  const auto battles = The<ZaphBattleModeFacade>();
  return battles && battles->IsZaphBattleInProgress();
}

std::string ZaphScoreFeedbackViewModel::PointsIcon() const {
  const auto& stage = The<ZaphBattleModeFacade>()->GetStageData();
  // The icon belongs to the event, so a stage without one yields an empty path.
  return stage && stage->RelatedEvent ? stage->RelatedEvent->ScorePointsIconPath : "";
}

}  // namespace Quib
