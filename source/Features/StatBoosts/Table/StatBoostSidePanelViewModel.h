#pragma once

#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/Table/StatBoostPart.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// The panel beside the table, in which the player pays to get back all cubes that were spent on the tab's boosts.
class StatBoostSidePanelViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> RefundItemIcon;  // what a refund costs
  PropertyBinding<int32_t> RefundItemAmount;
  PropertyBinding<bool> IsRefundEnabledForTab, CanRefundTab;  // the tab has refunds; there are boosts to refund

  void OnRefundClick();

 protected:
  void Draw() override;

 private:
  void Refund(EStatBoostTabType tabType);
  static void ShowRewardScreen(EStatBoostTabType tabType, const StatBoostFacade::Drops& drops);
  DESCRIBED(StatBoostSidePanelViewModel)
};

}  // namespace Quib
