/*
 * Fills the end screen of a battle in two steps. OnShow sets what is known at once: the
 * achievements, the score, the icon of the points and whether the best score was beaten.
 * OnEndMatchResponse adds the rewards and enables the continue button when the server's response
 * is there.
 */
#include "source/Features/Zaph/Battle/EndZaphMatchViewModel.h"

#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleModes/BattleAchievementsFacade.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndZaphMatchViewModel, EndScoreMatchViewModel, NewHighScore, Achievements, Rewards, OnClick,
         achievementsAnimationDelay, initialAchievementsAnimationDelay);

void EndZaphMatchViewModel::OnShow() {
  EndScoreMatchViewModel::OnShow();
  Achievements = The<BattleAchievementsFacade>()->GetBattleAchievementsContexts(IsVictory, achievementsAnimationDelay,
                                                                                initialAchievementsAnimationDelay);
  OnShowScore();
  const auto& stage = The<ZaphBattleModeFacade>()->GetStageData();
  // Without stage data or a related event, the icon's path is empty and NewHighScore is false. The
  // comparison below is strict: a total of 500 against a best score of 500 is no new high score.
  const auto event = stage ? stage->RelatedEvent : nullptr;
  LoadScoreIcon(event ? event->ScorePointsIconPath : "");
  // Compared now, because the server's response will update the best score.
  NewHighScore = event && ZaphEventFacade::GetHighestScoreFromEvent(*event) < Total();
  _endMatchSystem->CallAfterResponse(Engine::Bind<&EndZaphMatchViewModel::OnEndMatchResponse>(this));
}

void EndZaphMatchViewModel::OnEndMatchResponse() {
  ContinueButtonInteractable = true;
  Rewards = _endMatchSystem->Rewards;
}

void EndZaphMatchViewModel::OnClick() { The<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection(); }

}  // namespace Quib
