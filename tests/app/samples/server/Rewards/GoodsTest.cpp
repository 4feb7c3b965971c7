// All items of the game, as cells that a player scrolls and taps.
#include "app/samples/game/GoodsViewModel.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"
#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/Items/RewardViewModel.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"
#include "tests/support/UnknownNames.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct GoodsTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Samples::GoodsViewModel::Open();
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("Goods"); }));
    Wait();
  }
  static bool HasPicture(const Engine::SceneObject& icon) {
    return std::ranges::any_of(icon.FindAllBelow<Engine::Image>(), [](const Engine::Image* image) {
      return image->IsEnabled() && (image->Sprite || image->OverrideSprite);
    });
  }
  static std::shared_ptr<GIModel> Item(const std::string& id) { return The<GameItemFacade>()->GetModelById(id); }
};

TEST_F(GoodsTest, EachItemHasItsPicture) {
  int32_t seen = 0;
  for (const auto* scene : Engine::World::Scenes()) {
    if (scene->Name != "goods") continue;
    for (auto* cell : scene->Roots().front()->FindAllBelow<RewardViewModel>()) {
      EXPECT_TRUE(HasPicture(*cell->Owner().Child("Icon"))) << cell->GameItemName.Value();
      ++seen;
    }
  }
  EXPECT_GE(seen, 50);
}

TEST_F(GoodsTest, ATapExplainsAnItem) {
  Tap("1.5k");
  Wait(1);
  EXPECT_TRUE(CanSee("INFO_REWARDS_POPUP"));
  EXPECT_TRUE(CanRead("You own 5,000"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("GOODS"));
}

TEST_F(GoodsTest, ThePopupCanBeClosedOnAnyLayer) {
  for (const char* state : {"INFO_REWARDS_POPUP", "INFO_REWARD_SYSTEM_SUMMARY"}) {
    UIManager::Instance().ChangeState(state, Item("wood"));
    Wait(1);
    EXPECT_TRUE(CanSee(state) && CanRead("Needed by"));
    PressBackKey();
    Wait();
    EXPECT_TRUE(!CanSee(state) && CanSee("GOODS"));
  }
}

// Their screens would open invisibly below the popup.
TEST_F(GoodsTest, HeroesInThePopupIgnoreTaps) {
  UIManager::Instance().ChangeState("INFO_REWARDS_POPUP", Item("wood"));
  Wait(1);
  EXPECT_FALSE(Engine::Scenes::FindAll<CharacterTazoViewModel>().empty());
  EXPECT_FALSE(CanTap("Disc"));
}

TEST_F(GoodsTest, ThePopupExplainsTheUseOfEachItem) {
  const auto show = [](const Engine::Any& context) {
    UIManager::Instance().DisableLayer(2);
    Wait();
    UIManager::Instance().ChangeState("INFO_REWARDS_SUMMARY", context);
    Wait(1);
  };
  show(Item("piece_ember"));
  EXPECT_TRUE(CanRead("12/10  pieces") && CanRead("You own 12"));
  show(Item("ember"));  // the whole hero, of whom the player only has pieces
  EXPECT_TRUE(CanRead("12/10  pieces") && CanRead("You own 0"));
  show(Item("crate_wood"));
  EXPECT_TRUE(CanRead("A plain crate. Defend it until you can open it."));
  const auto own = The<GadgetService>()->GetPlayerGadgets().at(0);
  const auto kind = own->GetGameItem<GIGadgetDrop>();
  const auto given =
      std::make_shared<PlayerItemDropAsync>(own->PlayerItemId, own->ItemId, 1, Service<InventoryService>());
  show(InfoRewardPopupData{.GameItem = kind, .InfoGadget = RewardInfoGadget::Of(kind, given)});
  const std::string level = std::to_string(own->Level);
  EXPECT_TRUE(CanRead(level));
  const auto gadget = std::dynamic_pointer_cast<GIGadgetDrop>(Item("drop_rare_thunder"));
  show(InfoRewardPopupData{.GameItem = gadget, .InfoGadget = RewardInfoGadget::Of(gadget, nullptr)});
  EXPECT_TRUE(CanRead("Set: Fury"));
  EXPECT_FALSE(CanRead("Sets fire to whoever comes close.") || CanRead(level)) << Texts();  // the previous texts
  show(InfoRewardPopupData{
      .InfoPromotion = std::make_shared<RewardInfoPromotion>(RewardInfoPromotion{
          .Level = 2, .Character = The<GameItemFacade>()->GetGameItemById<GICharacter>("magpie")})});
  EXPECT_TRUE(CanRead("Magpie, promotion 2"));
  show(Item("wood"));
  EXPECT_TRUE(CanRead("Needed by"));
  EXPECT_EQ(UnknownNames(), std::set<std::string>());
}

}  // namespace
}  // namespace Quib
