/*
 * Sends one tutorial event when the consent message appears and another when it is hidden, both
 * built by Track from the step that is active at that time.
 */
#include "source/Features/Tutorial/Unused/CookieAnalyticsComponent.h"

#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Analytics/AnalyticsEvents.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CookieAnalyticsComponent, Engine::Component, OnCookieMessageShow, OnCookieMessageHide);

static void Track(const std::string& name) {
  const auto tutorial = The<TutorialFacade>();
  // Without an active step there is nothing to attach the event to, so it is dropped.
  if (!tutorial->HasActiveStep()) return;
  const auto step = tutorial->CurrentStepEntry();
  // The event marks a point in time, so this value serves as both begin and end. It comes straight
  // from the server's time, not from the clock that TutorialServiceOnline keeps for its steps.
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const auto service = The<TutorialServiceOnline>();
  AnalyticsManager::Instance().TrackCompleteTutorialEvent(
      {.Step = std::to_string(step->Key) + ".01.01",
       .StepName = name,
       .StepDescription = step->TutorialStep,
       .Version = service->TutorialVersion(),
       .StepType = int32_t(step->StepType),
       .StartTime = now,
       .EndTime = now,
       .IsContextual = step->StepType == ETutorialStepType::Contextual});
}

void CookieAnalyticsComponent::OnCookieMessageShow() { Track("gdpr_consent_shown"); }
void CookieAnalyticsComponent::OnCookieMessageHide() { Track("gdpr_consent_given"); }

}  // namespace Quib
