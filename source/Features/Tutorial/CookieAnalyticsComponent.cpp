#include "source/Features/Tutorial/CookieAnalyticsComponent.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

DESCRIBE(CookieAnalyticsComponent, Engine::Component, OnCookieMessageShow, OnCookieMessageHide);

static void Track(void (AnalyticsManager::*track)(const TutorialStepEntry& step, int64_t startTime, int64_t endTime)) {
  auto& services = Glidan::ServiceFactory::Instance();
  const auto tutorial = services.Resolve<TutorialFacade>();
  const int64_t now = services.Resolve<GlobalTimeFacade>()->ServerTime();
  if (tutorial->HasActiveStep()) (AnalyticsManager::Instance().*track)(*tutorial->CurrentStepEntry(), now, now);
}

void CookieAnalyticsComponent::OnCookieMessageShow() { Track(&AnalyticsManager::TrackBeginTutorialCookieStep); }
void CookieAnalyticsComponent::OnCookieMessageHide() { Track(&AnalyticsManager::TrackCompleteTutorialCookieStep); }

}  // namespace Quib
