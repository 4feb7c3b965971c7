#pragma once

#include <vector>

#include "source/Common/Assets/BundleEntry.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// How much has been downloaded of the bundles that were requested since this was shown.
class DownloadProgressViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsDownloading;
  PropertyBinding<std::string> ProgressInfo, Progress;
  PropertyBinding<float> NormalizedProgress;  // 0 to 1

  void OnShow() override;
  void OnHide() override;

 private:
  void HandleQueued(const BundleEntryRef& bundle);
  void HandleDownloaded(const BundleEntryRef& bundle);
  void Update();

  std::vector<BundleEntryRef> _queuedBundles, _downloadedBundles;
  DESCRIBED(DownloadProgressViewModel)
};

}  // namespace Quib
