#include "source/Game/Inventory/Items/PlayerItem.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

struct Vault : PlayerItemOf<Vault> {
  using PlayerItemOf::PlayerItemOf;
  int32_t Level = 0;
  Kept<bool> WasRobbed;
};

TEST(PlayerItemTest, AnUpdateKeepsOnlyTheGamesOwnValues) {
  Vault held("1", "bank", EPlayerItemType::Bank, 1), newer("1", "bank", EPlayerItemType::Bank, 2);
  const Engine::Ref<Vault> known = held;
  held.WasRobbed = true;
  newer.Level = 5;
  newer.IsTutorialItem = true;
  held.Copy(newer);
  EXPECT_EQ(held.Level, 5);
  EXPECT_EQ(held.Quantity, 2);
  EXPECT_TRUE(held.IsTutorialItem);
  EXPECT_TRUE(held.WasRobbed);
  EXPECT_EQ(known.Get(), &held);
  held.Copy(PlayerItem("1", "gold", EPlayerItemType::Currency, 7));  // another kind
  EXPECT_EQ(held.ItemId, "bank");
  PlayerItem plain;
  plain.Copy(held);
  EXPECT_EQ(plain.Quantity, 2);
  EXPECT_TRUE(plain == held);
}

struct Catalogue : GameItemFacade {
  Catalogue() : GameItemFacade(nullptr) {}
  std::shared_ptr<GIModel> GetModelById(const std::string& id, GameItemType) const override {
    ++LookupCount;
    return id == "north" ? std::make_shared<GIRegion>() : nullptr;
  }
  mutable int32_t LookupCount = 0;
};

TEST(PlayerItemTest, TheCatalogueIsSearchedUntilItContainsTheItem) {
  Engine::Application app;
  Morvent::AddFramework();
  app.Start();
  Catalogue catalogue;
  Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(catalogue));
  PlayerItem north("1", "north", EPlayerItemType::Region, 1), lost("2", "lost", EPlayerItemType::Region, 1);
  EXPECT_FALSE(north.GetGameItem<GIConfig>());  // it is something else
  EXPECT_TRUE(north.GetGameItem<GIRegion>());
  EXPECT_EQ(catalogue.LookupCount, 1);
  EXPECT_FALSE(lost.GetGameItem<GIModel>());
  EXPECT_FALSE(lost.GetGameItem<GIModel>());
  EXPECT_EQ(catalogue.LookupCount, 3);
}

}  // namespace Quib
