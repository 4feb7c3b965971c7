#pragma once

#include "engine/core/Error.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// What the game tells of itself.
class AnalyticsManager : public Morvent::Singleton<AnalyticsManager> {
 public:
  void TrackDiscloseDownloadSizeOpen(float) {  // KiB
    Engine::NotBuilt("AnalyticsManager::TrackDiscloseDownloadSizeOpen");
  }
  void TrackDiscloseDownloadSizeClose(float, bool /*neverShowAgain*/) {
    Engine::NotBuilt("AnalyticsManager::TrackDiscloseDownloadSizeClose");
  }

 private:
  friend Morvent::Singleton<AnalyticsManager>;
  AnalyticsManager() = default;
};

}  // namespace Quib
