#pragma once

#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

class IStaticContentManager;

// How much a new installation fetches before it can begin, in bytes, for a screen of the developers. Whoever fetches
// tells it.
class InitialContentDownloadDebugger : public Engine::Object {
 public:
  static InitialContentDownloadDebugger& Instance();  // the locator's

  int32_t BundlesSize = 0, ArtBundlesSize = 0, StatsSkillsBundlesSize = 0, TutorialBundlesSize = 0;
  int64_t LocalizationSize = 0, CoreLocalizationSize = 0, LiveOpsLocalizationSize = 0;
  int32_t DownloadedBundlesSize = 0, DownloadedArtBundlesSize = 0, DownloadedStatsSkillsBundlesSize = 0,
          DownloadedTutorialBundlesSize = 0;
  uint64_t DownloadedLocalizationSize = 0, DownloadedCoreLocalizationSize = 0, DownloadedLiveOpsLocalizationSize = 0;

  void AddInitialContentBundle(const BundleEntry& entry);  // others don't count
  void AddDownloadedBundle(const BundleEntry& entry);
  void AddLocalizationSize(IStaticContentManager& manager);  // of its installed texts
  void AddDownloadedStaticContent(uint64_t downloadedBytes, IStaticContentManager& manager);
};

}  // namespace Quib
