#include "source/Features/Gacha/GachaBadges.h"

#include "protocol/player_models.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

struct GachaBadgesTest : OwnedItemsTest {
  void AddWheel(const std::string& id, const std::vector<std::vector<int32_t>>& prices) {
    Client::TGacha gacha;
    gacha.Id = gacha.Name = id;
    AddModel<GIGacha>(gacha);
    for (const auto& price : prices) {
      Client::TOpenGachaRecipe recipe;
      recipe.Id = id + std::to_string(++_recipeCount);
      recipe.ApplicableTo = {id};
      for (int32_t amount : price) {
        auto& part = recipe.Ingredients.emplace_back();
        part.ItemId = "token";
        part.Amount = amount;
      }
      AddModel<GIRecipeOpenGacha>(recipe);
    }
  }
  void Own(int32_t tokens) {
    Client::TListPlayerModelsResponse response;
    auto& record = response.PlayerMaterialListResponse->PlayerMaterialList.emplace_back();
    record.Id = "my_token";
    record.ItemId = "token";
    record.Quantity = tokens;
    Receive(response);
  }
  InventoryItemsMessage Offer(const std::vector<std::string>& wheels) {
    Client::TListPlayerModelsResponse response;
    auto& offer = response.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList.emplace_back();
    offer.Id = "my_offer";
    auto& place = offer.GachaReferenceGroupList.emplace_back().PrioritizedModelReferences.emplace_back();
    place.Tag = "place";
    place.ModelReferenceIdentifier = wheels;
    return {.Items = Receive(response)};
  }

 private:
  int32_t _recipeCount = 0;
};

TEST_F(GachaBadgesTest, AWheelHasABadgeWhileASpinIsAffordable) {
  AddWheel("big", {{50}, {5}, {20}});
  AddWheel("free", {{1}, {}});
  AddWheel("tutorial_wheel", {{0}});
  AddWheel("closed", {});
  Own(4);
  Offer({"big", "tutorial_wheel", "closed"});
  GachasNotificationBadgeNode wheels(Facade, CatalogueFacade);
  const auto count = [&](const InventoryItemsMessage& changes = {}) {
    wheels.UpdateStructure(changes);
    return wheels.GetNotificationValue();
  };
  EXPECT_EQ(count(), 0);
  Own(5);
  EXPECT_EQ(count(), 1);
  EXPECT_EQ(count(Offer({"big", "free"})), 2);
  EXPECT_EQ(count(Offer({"free"})), 1);
}

}  // namespace
}  // namespace Quib
