#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct AllianceErrorNotificationMessage;

// The bar over screens about alliances. As long as it shows, the player is told what has failed there.
class AllianceHeaderBaseViewModel : public ViewModel {
 public:
  void HandleCreation() override;

 private:
  void HandleError(const AllianceErrorNotificationMessage& error);
  DESCRIBED(AllianceHeaderBaseViewModel)
};

// Leads from one way to an alliance to the next, where each has a screen of its own.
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
  void MarkWay();  // also after a link or the back key
  DESCRIBED(AllianceHeaderViewModel)
};

}  // namespace Quib
