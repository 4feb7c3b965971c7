#pragma once

#include "engine/core/Error.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct TutorialStepEntry;

// What the game tells of itself.
class AnalyticsManager : public Morvent::Singleton<AnalyticsManager> {
 public:
  void TrackAppOpen() { Engine::NotBuilt("AnalyticsManager::TrackAppOpen"); }        // the player is in the game
  void TrackSysAppOpen() { Engine::NotBuilt("AnalyticsManager::TrackSysAppOpen"); }  // started, or back from the pause
  void ResetSnappinessMeasures() { Engine::NotBuilt("AnalyticsManager::ResetSnappinessMeasures"); }
  void TrackDiscloseDownloadSizeOpen(float) {  // KiB
    Engine::NotBuilt("AnalyticsManager::TrackDiscloseDownloadSizeOpen");
  }
  void TrackDiscloseDownloadSizeClose(float, bool /*neverShowAgain*/) {
    Engine::NotBuilt("AnalyticsManager::TrackDiscloseDownloadSizeClose");
  }
  void TrackBeginTutorialCookieStep(const TutorialStepEntry&, int64_t /*startTime*/, int64_t /*endTime*/) {
    Engine::NotBuilt("AnalyticsManager::TrackBeginTutorialCookieStep");
  }
  void TrackCompleteTutorialCookieStep(const TutorialStepEntry&, int64_t /*startTime*/, int64_t /*endTime*/) {
    Engine::NotBuilt("AnalyticsManager::TrackCompleteTutorialCookieStep");
  }

 private:
  friend Morvent::Singleton<AnalyticsManager>;
  AnalyticsManager() = default;
};

}  // namespace Quib
