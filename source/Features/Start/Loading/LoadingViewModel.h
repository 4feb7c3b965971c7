#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Start/Loading/LoadingManager.h"

namespace Quib {

struct TryingToReconnectMessage;

// The loading screen: starts the loading, and shows its progress.
class LoadingViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> LabelStatus, DownloadProgressInfo, ProgressInfo;
  PropertyBinding<bool> IsDownloading;
  PropertyBinding<float> NormalizedProgress;  // 0 to 1

  void OnSceneStart() override;
  void HandleFrame() override;
  void HandleDestruction() override;

 private:
  void SetLabelState(const std::string& localizationKey);
  void ClearLabel() { SetLabelState(""); }
  void HandleStep(const LoadingStepStartedMessage& message);
  void HandleReconnect(const TryingToReconnectMessage& message);

  Engine::Owned<LoadingManager> _loadingManager;
  int64_t _lastFullData = 0, _lastDownloadedData = 0;  // the numbers that are shown
  DESCRIBED(LoadingViewModel)
};

}  // namespace Quib
