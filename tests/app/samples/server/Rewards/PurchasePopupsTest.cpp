// The cards with the result of a purchase, the balloons that explain them, and the question that is shown if there
// isn't enough money.
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Features/Rewards/PiecesCounter.h"
#include "source/Features/Rewards/Purchased/Unused/RevealedCharacterViewModels.h"
#include "source/Features/Rewards/Purchased/Unused/StorePurchasedMaterialViewModel.h"
#include "source/Features/Rewards/RewardDropContext.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;
using Morvent::UIManager;

struct PurchasePopupsTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static GIItemDropEntity::List Drops(const std::vector<std::string>& items) {
    GIItemDropEntity::List drops;
    for (const auto& item : items)
      drops.push_back(std::make_shared<GIItemDropEntity>(item, 101 + int32_t(drops.size())));
    return drops;
  }
  template <class T>
  static T& Make() {
    return Engine::SceneObject::Create("card").Add<T>();
  }
};

TEST_F(PurchasePopupsTest, CardsAppearAndCanBeCollected) {
  bool isClosed = false;
  const auto close = [&isClosed] {
    isClosed = true;
    UIManager::Instance().DisableLayer(1);
  };
  UIManager::Instance().ChangeState(
      "CRATES_REWARD", RewardDropContext{.LocalizedTitleKey = "Thanks!",
                                         .DropList = Drops({"gold", "gems", "wood", "iron", "ticket", "masks",
                                                            "piece_ember", "trophies", "atom_north"}),
                                         .CloseAction = close});
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("101"); }));
  EXPECT_FALSE(CanTap("Collect"));
  Wait(6);
  EXPECT_TRUE(CanRead("109")) << "the last one of a long row has been scrolled into view: " << Texts();
  Tap("Collect");
  Wait();
  EXPECT_TRUE(isClosed && IsHome());

  UIManager::Instance().ChangeState("CRATES_REWARD");  // opens before its rewards have arrived
  Wait();
  MessageRouter::RaiseMessage(RewardDropMessage{"", Drops({"gold"})});
  Wait(2);
  EXPECT_TRUE(CanRead("101"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome());
}

// The catalogue may refer to a product's title by an asset, which the store's card supports.
TEST_F(PurchasePopupsTest, APurchaseHasTheSameNameAsInTheStore) {
  Client::TAsset asset;
  asset.Id = "wood_title";
  asset.EnginePath = "settings_title";
  The<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIAsset>(asset));
  Client::TConversionProduct record;
  record.Id = record.Name = "product_internal";
  record.AssetsMap[Client::TEAssetType::TITLE_KEY] = asset.Id;
  const auto product = MakeItem<GIConversionProduct>(record);
  const auto store = The<StoreFacade>();
  EXPECT_EQ(store->GetPurchasedData(*product, {})->PurchasedItemName, "Settings");
  store->CurrentProduct = product;
  UIManager::Instance().ChangeState("CRATES_REWARD");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Settings"); })) << Texts();
}

TEST_F(PurchasePopupsTest, ATapOpensABalloonAndAnotherOneClosesIt) {
  UIManager::Instance().ChangeState("CRATES_REWARD",
                                    RewardDropContext{.DropList = Drops({"gold", "piece_frost", "masks"})});
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Collect"); }));
  Wait();
  EXPECT_TRUE(CanRead("Gold") && CanRead("You own 5,000") && CanRead("Frost") && CanRead("Masks")) << Texts();
  const char* gold = "Pays for levels and ranks.";
  const char* frost = "Freezes enemies to the spot.";
  const char* masks = "Show how well you fight in the arena.";
  const auto tap = [](const char* text) {
    Tap(text);
    Wait(0.3f);
  };
  tap("101");
  EXPECT_TRUE(CanRead(gold)) << Texts();
  tap("102");
  EXPECT_TRUE(CanRead(frost) && CanRead("The north, Element, Spirit, Attacker") && !CanRead(gold)) << Texts();
  tap("102");
  EXPECT_FALSE(CanRead(frost));
  tap("103");
  EXPECT_TRUE(CanRead(masks));
  TapAt({60, 60});
  Wait(0.3f);
  EXPECT_FALSE(CanRead(masks));
  tap("103");
  MessageRouter::RaiseMessage(ShowGadgetInfoPopupMessage());
  Wait(0.3f);
  EXPECT_FALSE(CanRead(masks));
}

TEST_F(PurchasePopupsTest, WithoutEnoughGoldTheStoreIsOffered) {
  const auto link = The<StoreLinkFacade>();
  link->LinkToStore(EStoreElement::SpecialOffer, 0);
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Not enough gold"); })) << Texts();
  Tap("Not now");
  Wait();
  EXPECT_TRUE(IsHome() && !link->IsRunning());
}

// ---- Rewards that are revealed one by one

TEST_F(PurchasePopupsTest, PiecesCountUpOnceTheyAreRevealed) {
  const auto frost = The<GameItemFacade>()->GetGameItemById<GICharacter>("frost");
  std::string reported;
  MessageRouter::AddListener<ShowRewardTooltipMessage>(
      [&reported](const ShowRewardTooltipMessage& message) { reported += message.GameItem->Id(); });
  for (const bool isSkipped : {false, true}) {
    const auto pieces = std::make_shared<StorePurchasedCharacterData>(frost, 5);
    pieces->PiecesOwned = 15;
    pieces->PiecesRequired = 12;
    pieces->UnlockOrActivateMessage = "Now!";
    auto& card = Make<StorePurchasedCharacterViewModel>();
    card.SetData(pieces);
    card.OnShow();
    card.OnClick(nullptr);
    EXPECT_EQ(card.PiecesCounter, "10");
    EXPECT_EQ(reported, isSkipped ? "frost" : "");
    if (isSkipped) {
      pieces->OnSkip();
    } else {
      pieces->OnCharacterRevealing(nullptr);
      EXPECT_TRUE(card.RevealCharacterTrigger);
      card.StartPiecesCounting();
      Wait(0.2f);
      EXPECT_EQ(card.PiecesCounter, "11");
      EXPECT_FALSE(card.HasUnlockOrActivateMessage);
      card.OnClick(nullptr);
      Wait();
    }
    EXPECT_EQ(card.PiecesCounter, "15");
    EXPECT_TRUE(card.HasUnlockOrActivateMessage && card.PiecesColor.Value() == PiecesCounter::Enough);
    card.OnHide();
    pieces->OnCharacterRevealing(nullptr);  // without a card: by now another card may show the character
  }
}

TEST_F(PurchasePopupsTest, AMaterialIsExplainedOnceItIsRevealed) {
  std::string reported;
  MessageRouter::AddListener<ShowRewardTooltipMessage>(
      [&reported](const ShowRewardTooltipMessage& message) { reported += message.GameItem->Id(); });
  const auto wood = std::make_shared<StorePurchasedMaterialData>(The<GameItemFacade>()->GetModelById("wood"), 7, false);
  auto& card = Make<StorePurchasedMaterialViewModel>();
  card.SetData(wood);
  card.OnShow();
  EXPECT_EQ(card.Amount, "7");
  card.OnClick(nullptr);
  EXPECT_EQ(reported, "");
  wood->OnMaterialRevealing();
  card.OnClick(nullptr);
  EXPECT_EQ(reported, "wood");
}

TEST_F(PurchasePopupsTest, AHigherPromotionHasABiggerCelebration) {
  const auto ember = The<GameItemFacade>()->GetGameItemById<GICharacter>("ember");
  std::string indices;
  for (const int32_t level : {3, 4, 5, 6}) {
    const auto promotion = std::make_shared<StorePurchasedCharacterPromotionData>(ember, level, true);
    auto& card = Make<StorePurchasedCharacterPromotionAnimatedViewModel>();
    card.SetData(promotion);
    card.OnShow();
    indices += std::to_string(card.RevealIndex) + (card.RevealTrigger ? "!" : "");
    promotion->OnCharacterRevealing(nullptr);
    EXPECT_TRUE(card.RevealTrigger);
  }
  EXPECT_EQ(indices, "1223");
}

}  // namespace
}  // namespace Quib
