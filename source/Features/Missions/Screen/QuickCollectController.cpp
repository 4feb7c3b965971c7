#include "source/Features/Missions/Screen/QuickCollectController.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

QuickCollectController::QuickCollectController(const IdleMission& mission) {
  HasQuickCollectCostCurve = MissionsHelper::TryGetCurrentQuickClaimCost(mission.QuickCollectCostCurve,
                                                                         mission.QuickClaimCount(), CurrentCostItem);
  TopBarPreviewFacade::Currencies currencies;
  if (HasQuickCollectCostCurve) {
    QuickCollectIsFree = CurrentCostItem.Amount == 0;
    CanPurchase = RecipeChecker::CanPurchase(CurrentCostItem.ItemId, CurrentCostItem.Amount);
    QuickCollectCostItem = The<GameItemFacade>()->GetModelById(CurrentCostItem.ItemId);
    const auto currency = The<TopBarPreviewFacade>()->TryGetCurrencyType(CurrentCostItem.ItemId);
    if (currency) currencies.push_back(*currency);
  }
  _topBar = The<TopBarPreviewFacade>()->Hold(std::move(currencies));
}

std::string QuickCollectController::PriceText(const std::string& text) const {
  return (CanPurchase ? "" : "<color=#C31100>") + text;
}

std::string QuickCollectController::QuickCollectCost() const {
  return QuickCollectIsFree ? Localized("storelink_free_buy_button") : std::to_string(CurrentCostItem.Amount);
}

}  // namespace Quib
