#include "source/Features/LiveOps/InterstitialOfferCommand.h"

#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsStates.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

InterstitialOfferCommand::InterstitialOfferCommand(std::shared_ptr<GILiveOpsEvent> liveOpsEvent,
                                                   const std::shared_ptr<InterstitialOffer>& interstitialOffer)
    : ChangeStateFromHomeScreenCommand(LiveOpsStates::PURCHASE_INTERSTITIAL,
                                       EQueuePriority::UIState_InterstitialOffer_PurchaseInterstitial, false,
                                       interstitialOffer),
      _liveOpsEvent(std::move(liveOpsEvent)) {}

bool InterstitialOfferCommand::CanExecute() {
  if (!_isValid || !ChangeStateFromHomeScreenCommand::CanExecute() || !AreDependenciesReady()) return false;
  return _isValid = !_liveOpsEvent || The<LiveOpsEventFacade>()->HasNoPurchaseRestriction(*_liveOpsEvent);
}

bool InterstitialOfferCommand::AreDependenciesReady() {
  if (!std::dynamic_pointer_cast<GIStoreOfferEvent>(_liveOpsEvent)) return true;
  const auto offer = The<StoreFacade>()->GetStoreProductById(_liveOpsEvent->Id());
  const auto product = offer ? offer->BaseProduct() : nullptr;
  _isValid = product && !product->PurchasedItems().empty();
  if (!_isValid || product->IsForItems()) return _isValid;
  return The<LiveOpsEventFacade>()->IsStoreInitialized();  // it knows the price
}

}  // namespace Quib
