#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct AllianceErrorNotificationMessage;

// The bar on top of the alliance screens. While visible, it opens the popup for their errors.
class AllianceHeaderBaseViewModel : public ViewModel {
 public:
  void HandleCreation() override;

 private:
  void HandleError(const AllianceErrorNotificationMessage& error);
  DESCRIBED(AllianceHeaderBaseViewModel)
};

// The tabs for the ways to find an alliance. Each way has its own screen.
class AllianceHeaderViewModel : public AllianceHeaderBaseViewModel {
 public:
  PropertyBinding<bool> ShowRefreshButton, SearchActive, CreateActive;

  void HandleCreation() override;
  void OnShow() override;
  void OnSelectedRecommended();
  void OnSelectedSearch();
  void OnSelectedCreate();
  void OnSelectedGlobalChat() { ShowRefreshButton = false; }
  void RefreshRecommendedAlliancesClick();

 private:
  void MarkOpenTab();  // marks the tab of the open screen, also after a link or the back key
  DESCRIBED(AllianceHeaderViewModel)
};

}  // namespace Quib
