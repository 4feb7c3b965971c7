#pragma once

#include "app/samples/server/AppStore.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "source/Features/Store/PurchasingStoreService.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home who buys in the shop.
struct Buyer : PlayedGame {
  std::optional<Samples::AppStore> AppStore;

  bool ComeHome(const std::string& folder, const std::string& server) {
    PlayedGame::Start(folder, server);
    AppStore.emplace(folder + "/app_store.txt");
    return GoHome();
  }
  static Engine::Ref<StoreFacade> Stores() { return Locator().Resolve<StoreFacade>(); }
  static std::shared_ptr<StoreProduct> Offer(const std::string& id) {
    return Service<StoreService>()->GetStoreProductById(id);
  }
};

}  // namespace Quib
