#include "source/Game/Screens/TutorialStatus.h"

#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

bool TutorialStatus::IsCompleted() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || tutorial->IsTutorialCompleted() || TutorialManagerV2::IsAside();
}
bool TutorialStatus::IsOnRailsCompleted() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || tutorial->OnRailsTutorialCompleted();
}

bool TutorialStatus::IsStepActive() { return HasStep() && !TutorialManagerV2::IsAside(); }
bool TutorialStatus::HasStep() { return TutorialManagerV2::StepActive(); }

bool TutorialStatus::IsPlayingIntro() {
  const auto tutorial = The<TutorialFacade>();
  return tutorial && tutorial->IsPlayingIntro();
}

bool TutorialStatus::AllowsManualClaim() {
  const auto tutorial = The<TutorialFacade>();
  return !tutorial || !tutorial->HasActiveGroup() || tutorial->ManualClaimEnabled || TutorialManagerV2::IsAside();
}

// Returns null if the first tutorial isn't being played.
static const TutorialStepEntry* StepOfFirst(const TutorialFacade& tutorial) {
  const auto& steps = tutorial.AvailableSteps();
  return steps.empty() || steps[0]->StepType == ETutorialStepType::Contextual ? nullptr : steps[0].get();
}

// The server may count the first tutorial as completed while its last moments are still shown. They would cover the
// popup, and wait for it to close.
bool TutorialStatus::AllowsLevelUp() {
  const auto tutorial = The<TutorialFacade>();
  if (!tutorial || tutorial->LevelUpEnabled) return true;
  return !StepOfFirst(*tutorial) && tutorial->OnRailsTutorialCompleted();
}
// False while the first tutorial covers the town, because its overlay would cover the popup, too. True if its next
// moment is on another screen, because it may be waiting for that very popup.
bool TutorialStatus::AllowsNewCrate() {
  const auto tutorial = The<TutorialFacade>();
  const auto* step = tutorial ? StepOfFirst(*tutorial) : nullptr;
  if (!step) return true;
  const auto& moments = step->StepData.Configurations;
  const auto index = size_t(tutorial->CurrentStepConfig());
  return index >= moments.size() || moments[index].UIState != UIStateConstants::HOME ||
         moments[index].OverlayType == ETutorialOverlayType::NoOverlay;
}

// Also true while the tutorial has stepped aside, as it does when the player chooses a team.
bool TutorialStatus::IsTaught(const std::string& stageId) {
  const auto tutorial = The<TutorialFacade>();
  return tutorial && tutorial->HasActiveStep() && tutorial->OnRailsTutorialCompleted() &&
         tutorial->IsFtueStage(stageId);
}

void TutorialStatus::CountWonStage() {
  TutorialFacade::ContextualFtueDataIncrement(EFtueContextualData::CampaignStagesBeaten);
}
void TutorialStatus::CountRaid() { TutorialFacade::ContextualFtueDataIncrement(EFtueContextualData::CompetitivePlays); }

}  // namespace Quib
