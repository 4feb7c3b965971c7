#pragma once

#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

class IStaticContentManager;

// Counts the bytes that a new installation downloads before the game can begin, for a developers' screen. The code that
// downloads reports them here.
class InitialContentDownloadDebugger : public Engine::Object {
 public:
  static InitialContentDownloadDebugger& Instance();  // the locator's

  int32_t BundlesSize = 0, ArtBundlesSize = 0, StatsSkillsBundlesSize = 0, TutorialBundlesSize = 0;
  int64_t LocalizationSize = 0, CoreLocalizationSize = 0, LiveOpsLocalizationSize = 0;
  int32_t DownloadedBundlesSize = 0, DownloadedArtBundlesSize = 0, DownloadedStatsSkillsBundlesSize = 0,
          DownloadedTutorialBundlesSize = 0;
  uint64_t DownloadedLocalizationSize = 0, DownloadedCoreLocalizationSize = 0, DownloadedLiveOpsLocalizationSize = 0;

  void AddInitialContentBundle(const BundleEntry& entry);  // ignores other bundles
  void AddDownloadedBundle(const BundleEntry& entry);
  void AddLocalizationSize(IStaticContentManager& manager);  // of its installed texts
  void AddDownloadedStaticContent(uint64_t downloadedBytes, IStaticContentManager& manager);
};

}  // namespace Quib
