#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// A player's items and the catalogue, without a server:
//   AddModel<GIGacha>(gacha);    adds an item to the catalogue
//   Receive(response);           gives items to the player, as a response of the server does
struct OwnedItems {
  Engine::Application App;
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Catalogue{Services, Features, Campaigns};
  InventoryService Inventory{Services, Features, Catalogue};
  GameItemFacade CatalogueFacade{Catalogue};
  InventoryFacade Facade{Inventory, CatalogueFacade, Features};

  OwnedItems() {
    Morvent::AddFramework();
    App.Start();
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(CatalogueFacade));
    locator.RegisterSingleton<InventoryFacade>(Engine::Ref<InventoryFacade>(Facade));
  }

  template <class T>
  std::shared_ptr<T> AddModel(typename T::Source record) {
    auto model = MakeItem<T>(std::move(record));
    Catalogue.AddClientSideGameItem(model);
    return model;
  }
  InventoryService::Items Receive(const Client::TBase& record) {
    return Inventory.CacheUpdate(PlayerList::Read(record, Catalogue), {}, false);
  }
};
struct OwnedItemsTest : testing::Test, OwnedItems {};

}  // namespace Quib
