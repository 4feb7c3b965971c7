#include "source/Features/LoginCalendar/LoginCalendarFacade.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<LoginCalendarFacade> _entry(54);

LoginCalendarFacade::LoginCalendarFacade(Engine::Ref<LoginCalendarService> loginCalendarService,
                                         Engine::Ref<StoreFacade> storeFacade)
    : _loginCalendarService(std::move(loginCalendarService)), _storeFacade(std::move(storeFacade)) {
  _storeFacade->OnPurchaseSuccess.Add(
      Engine::Bind<&LoginCalendarService::PredictNextStateRefresh>(_loginCalendarService.Get()));
}

void LoginCalendarFacade::PurchaseCalendar(const std::string& storeOfferEventId) {
  const auto product = _storeFacade->GetStoreProductById(storeOfferEventId);
  if (!product) {
    return QuibDebug::LogError(
        "Could not find the product in the store. Did you already buy this product? "
        "storeOfferEventId = '" +
        storeOfferEventId + "'");
  }
  _storeFacade->TryPurchaseStoreProduct(product, false, {}, Engine::Bind<&LoginCalendarFacade::FetchPurchased>(this));
}

// Only the server knows the state of a calendar that the player has just bought.
void LoginCalendarFacade::FetchPurchased(const Engine::Callback<void()>&) {
  _loginCalendarService->RequestEvaluate(false, [lock = UIManagerUtils::Lock()] {});
}

}  // namespace Quib
