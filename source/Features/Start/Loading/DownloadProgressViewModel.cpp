#include "source/Features/Start/Loading/DownloadProgressViewModel.h"

#include <algorithm>

#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(DownloadProgressViewModel, ViewModel, IsDownloading, ProgressInfo, Progress, NormalizedProgress);

void DownloadProgressViewModel::OnShow() {
  ViewModel::OnShow();
  _queuedBundles.clear();
  _downloadedBundles.clear();
  auto& downloads = AssetBundleQueueManager::Instance();
  downloads.OnBundleQueued.Add(Engine::Bind<&DownloadProgressViewModel::HandleQueued>(this));
  downloads.OnDownloadComplete.Add(Engine::Bind<&DownloadProgressViewModel::HandleDownloaded>(this));
  Update();
}
void DownloadProgressViewModel::OnHide() {
  ViewModel::OnHide();
  auto& downloads = AssetBundleQueueManager::Instance();
  downloads.OnBundleQueued.Remove(Engine::Bind<&DownloadProgressViewModel::HandleQueued>(this));
  downloads.OnDownloadComplete.Remove(Engine::Bind<&DownloadProgressViewModel::HandleDownloaded>(this));
}

static bool Has(const std::vector<BundleEntryRef>& bundles, const BundleEntryRef& bundle) {
  return std::ranges::find(bundles, bundle) != bundles.end();
}
static int64_t SizeOf(const std::vector<BundleEntryRef>& bundles) {
  int64_t size = 0;
  for (const auto& bundle : bundles) size += bundle->Size;
  return size;
}

void DownloadProgressViewModel::HandleQueued(const BundleEntryRef& bundle) {
  if (!Has(_queuedBundles, bundle)) _queuedBundles.push_back(bundle);
  Update();
}
void DownloadProgressViewModel::HandleDownloaded(const BundleEntryRef& bundle) {
  if (Has(_queuedBundles, bundle) && !Has(_downloadedBundles, bundle)) _downloadedBundles.push_back(bundle);
  Update();
}

void DownloadProgressViewModel::Update() {
  const int64_t total = SizeOf(_queuedBundles), done = SizeOf(_downloadedBundles);
  IsDownloading = total > 0;
  if (total <= 0) return;
  const float fraction = float(double(done) / double(total));
  ProgressInfo = StringUtils::GetParsedSize(done) + " of " + StringUtils::GetParsedSize(total);
  NormalizedProgress = fraction;
  Progress = StringUtils::TryFormat("{0:0}%", fraction * 100);
}

}  // namespace Quib
