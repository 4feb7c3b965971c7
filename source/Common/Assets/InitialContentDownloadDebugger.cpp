#include "source/Common/Assets/InitialContentDownloadDebugger.h"

#include <filesystem>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"

namespace Quib {

InitialContentDownloadDebugger& InitialContentDownloadDebugger::Instance() {
  return *Glidan::ServiceFactory::Instance().Resolve<InitialContentDownloadDebugger>();
}

static void Add(const BundleEntry& entry, int32_t& all, int32_t& art, int32_t& statsSkills, int32_t& tutorial) {
  if (entry.Status != BundleEntry::Statuses::InitialContent) return;
  using Types = BundleEntry::Types;
  bool isStatsSkills = entry.Type == Types::SkillsBundles || entry.Type == Types::StatsBundles;
  all += entry.Size;
  (isStatsSkills ? statsSkills : entry.Type == Types::FtueBundles ? tutorial : art) += entry.Size;
}
void InitialContentDownloadDebugger::AddInitialContentBundle(const BundleEntry& entry) {
  Add(entry, BundlesSize, ArtBundlesSize, StatsSkillsBundlesSize, TutorialBundlesSize);
}
void InitialContentDownloadDebugger::AddDownloadedBundle(const BundleEntry& entry) {
  Add(entry, DownloadedBundlesSize, DownloadedArtBundlesSize, DownloadedStatsSkillsBundlesSize,
      DownloadedTutorialBundlesSize);
}

template <class T>
static void Add(T size, IStaticContentManager& manager, T& all, T& core, T& liveOps) {
  if (!dynamic_cast<ILocalizationContentManager*>(&manager)) return;
  all += size;
  if (dynamic_cast<CoreLocalizationContentManager*>(&manager)) core += size;
  if (dynamic_cast<LiveOpsLocalizationContentManager*>(&manager)) liveOps += size;
}
void InitialContentDownloadDebugger::AddLocalizationSize(IStaticContentManager& manager) {
  auto* texts = dynamic_cast<ILocalizationContentManager*>(&manager);
  std::error_code missing;
  auto size = texts ? std::filesystem::file_size(texts->GetLocalizationFile(), missing) : 0;
  if (!missing) Add(int64_t(size), manager, LocalizationSize, CoreLocalizationSize, LiveOpsLocalizationSize);
}
void InitialContentDownloadDebugger::AddDownloadedStaticContent(uint64_t downloadedBytes,
                                                                IStaticContentManager& manager) {
  Add(downloadedBytes, manager, DownloadedLocalizationSize, DownloadedCoreLocalizationSize,
      DownloadedLiveOpsLocalizationSize);
}

}  // namespace Quib
