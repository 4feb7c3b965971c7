#include "source/Game/Inventory/RecipeChecker.h"

#include "protocol/player_models.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

struct RecipeCheckerTest : OwnedItemsTest {};

TEST_F(RecipeCheckerTest, AllMissingIngredientsAreListed) {
  Client::TListPlayerModelsResponse response;
  auto& wood = response.PlayerMaterialListResponse->PlayerMaterialList.emplace_back();
  wood.Id = "my_wood";
  wood.ItemId = "wood";
  wood.Quantity = 3;
  Receive(response);
  const std::vector<RecipeIngredient> price{{"wood", 3}, {"iron", 2}, {"wood", 4}, {"air", 0}};
  EXPECT_FALSE(RecipeChecker::CanPurchase(price));
  EXPECT_TRUE(RecipeChecker::CanPurchase(price[0]));
  EXPECT_TRUE(RecipeChecker::CanPurchase("air", 0));
  EXPECT_EQ(RecipeChecker::GetInsufficientResources(price), (std::vector<SearchingItem>{{"iron", 2}, {"wood", 4}}));
}

TEST_F(RecipeCheckerTest, StoresForMissingItemsAreListedTicketsFirst) {
  using enum EStoreElement;
  const auto missing = [](const RecipeChecker::Ingredients& price) {
    return RecipeChecker::GetInsufficientStoreElements(price);
  };
  // A character's pieces have no id, and neither have tickets that the catalogue lacks.
  EXPECT_EQ(missing({{"", 10}}), std::vector<EStoreElement>());
  Facade.Currency.GoldId = "gold";
  Facade.Currency.GemId = "gem";
  Facade.Token.TickedId = "ticket";
  Facade.Token.GoldenTickedId = "golden_ticket";
  Facade.Currency.Gold = Facade.Token.Tickets = 10;
  EXPECT_EQ(missing({{"gold", 10}, {"ticket", 10}, {"wood", 100}}), std::vector<EStoreElement>());
  EXPECT_EQ(missing({{"gem", 1}, {"gold", 11}, {"ticket", 11}, {"golden_ticket", 1}}),
            (std::vector{GoldenTicket, NormalTicket, Gold, Gem}));
}

}  // namespace
}  // namespace Quib
