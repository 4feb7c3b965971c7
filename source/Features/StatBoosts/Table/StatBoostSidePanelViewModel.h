#pragma once

#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostPart.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// Beside the table: for a price, the player gets back all cubes that lie in the boosts of the tab.
class StatBoostSidePanelViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> RefundItemIcon;  // what it costs
  PropertyBinding<int32_t> RefundItemAmount;
  PropertyBinding<bool> IsRefundEnabledForTab, CanRefundTab;  // whether there is any; whether he has bought something

  void OnRefundClick();

 protected:
  void Draw() override;

 private:
  void Refund(EStatBoostTabType tabType);
  static void ShowRewardScreen(EStatBoostTabType tabType, const StatBoostFacade::Drops& drops);
  DESCRIBED(StatBoostSidePanelViewModel)
};

}  // namespace Quib
