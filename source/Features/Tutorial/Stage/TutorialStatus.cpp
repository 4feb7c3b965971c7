#include "source/Game/Screens/TutorialStatus.h"

#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

bool TutorialStatus::IsCompleted() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || tutorial->IsTutorialCompleted() || TutorialManagerV2::IsAside();
}
bool TutorialStatus::IsOnRailsCompleted() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || tutorial->OnRailsTutorialCompleted();
}

bool TutorialStatus::IsStepActive() { return TutorialManagerV2::StepActive(); }

bool TutorialStatus::IsPlayingIntro() {
  const auto tutorial = The<TutorialFacade>();
  return tutorial && tutorial->IsPlayingIntro();
}

bool TutorialStatus::AllowsManualClaim() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || !tutorial->HasActiveGroup() || tutorial->ManualClaimEnabled;
}
bool TutorialStatus::AllowsLevelUp() { return IsOnRailsCompleted() || The<TutorialFacade>()->LevelUpEnabled; }

bool TutorialStatus::IsFtueStage(const std::string& stageId) {
  const auto tutorial = The<TutorialServiceOnline>();
  return tutorial && tutorial->IsFtueStage(stageId);
}

void TutorialStatus::CountWonStage() {
  TutorialFacade::ContextualFtueDataIncrement(EFtueContextualData::CampaignStagesBeaten);
}
void TutorialStatus::CountRaid() { TutorialFacade::ContextualFtueDataIncrement(EFtueContextualData::CompetitivePlays); }

}  // namespace Quib
