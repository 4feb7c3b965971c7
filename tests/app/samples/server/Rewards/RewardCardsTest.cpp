// The small cards for items and for the benefits of a new level, and rewards that appear one by one.
#include "engine/assets/Resources.h"
#include "engine/render/Texture.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Features/Rewards/Items/CrateRewardItemViewModel.h"
#include "source/Features/Rewards/Items/ItemIconViewModels.h"
#include "source/Features/Rewards/RewardCards.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/Unused/RewardListViewModels.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Leftovers.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// Stands for any popup with rewards.
struct WonViewModel : ViewModel {
  PropertyBinding<std::shared_ptr<AnimatedCollectionContext>> Rewards;
  DESCRIBED(WonViewModel)
};
DESCRIBE(WonViewModel, ViewModel, Rewards);

namespace {

using Morvent::MessageRouter;

std::shared_ptr<GIItemDropEntity> Drop(const std::string& item, int32_t amount) {
  return std::make_shared<GIItemDropEntity>(item, amount);
}

struct RewardCardsTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  template <class T>
  static T& Make() {
    return Engine::SceneObject::Create("card").Add<T>();
  }
};

TEST_F(RewardCardsTest, EachKindOfItemHasItsDescription) {
  auto& card = Make<GIModelIconViewModel>();
  const auto show = [&](const std::string& id) {
    card.UpdateIfDirty(The<GameItemFacade>()->GetModelById(id));
    return card.Text.Value();
  };
  EXPECT_EQ(show("wood"), "wood_name");
  EXPECT_EQ(card.UnlockedFeatureIndex, -1);
  EXPECT_EQ(show("piece_ember"), "piece_ember_name");
  EXPECT_TRUE(card.IsCharacter && card.CharacterGameItem.Value());
  EXPECT_EQ(show("bank_1"), "Bank 1");
  const auto unlocker = The<GameItemFacade>()->GetGameItemsByType(GameItemType::GadgetsUnlocker).front();
  card.UpdateIfDirty(unlocker);
  EXPECT_EQ(card.UnlockedFeatureIndex, 10);
  card.UpdateIfDirty(nullptr);
  EXPECT_EQ(card.Text, "");
}

TEST_F(RewardCardsTest, APromotionInACrateShowsItsHero) {
  auto& card = Make<CrateRewardItemViewModel>();
  const auto show = [&](const std::string& item, int32_t amount) {
    card.SetData(Drop(item, amount));
    card.OnShow();
    return card.GameItem->Id() + ": " + card.Title.Value() + card.TextAmount.Value();
  };
  EXPECT_EQ(show("promotion_frost", 2), "frost: Frost, promotion 2");
  EXPECT_EQ(Leftovers<CrateRewardItemViewModel>(Drop("piece_ember", 5), Drop("promotion_frost", 2)), "");
}

TEST_F(RewardCardsTest, ATapExplainsTheBenefitsOfANewLevel) {
  std::string reported;
  MessageRouter::AddListener<ShowRewardTooltipMessage>([&reported](const ShowRewardTooltipMessage& message) {
    reported += (message.GameItem ? message.GameItem->Id() : message.OtherTitle) + " ";
  });
  auto& card = Make<GIItemDropIconViewModel>();
  for (const char* item : {"gold", "missions_slots", "nobody knows this"}) {
    card.UpdateIfDirty(LevelUpRewardDrop{.ItemDropEntity = Drop(item, 5)});
    card.OnCardClick(nullptr);
  }
  EXPECT_EQ(reported, "gold idle_show_feature_slot_name ");
  const Engine::Any slots = LevelUpRewardDrop{.ItemDropEntity = Drop("missions_slots", 1)};
  const Engine::Any piece = LevelUpRewardDrop{.ItemDropEntity = Drop("piece_ember", 1)};
  EXPECT_EQ(Leftovers<GIItemDropIconViewModel>(slots, piece), "");
  EXPECT_EQ(Leftovers<GIItemDropIconViewModel>(piece, slots), "");
}

TEST_F(RewardCardsTest, TheRarestOfAListComesFirst) {
  auto list = std::make_shared<RewardInfoList>();
  for (const int32_t weight : {30, 10, 20}) {
    auto& part = weight == 10 ? list->Possible : list->Guaranteed;
    part.push_back(std::make_shared<RewardInfoItem>("", "", false, std::make_shared<RewardDrop>(), weight, nullptr));
  }
  auto& shown = Make<RewardListViewModel>();
  shown.SetData(list);
  std::string weights;
  for (const auto& entry : shown.Rewards.Value()) weights += std::to_string(entry->Weight) + " ";
  EXPECT_EQ(weights, "10 20 30 ");
  shown.SetData(nullptr);
  EXPECT_TRUE(shown.Rewards.Value().empty());
}

TEST_F(RewardCardsTest, RewardsAreShownOneByOneAndThenTheEndIsReported) {
  std::string reported;
  MessageRouter::AddListener<UIPrizeRewardsDropMessage>(
      [&reported](const UIPrizeRewardsDropMessage& message) { reported += message.Reward->ItemId + " "; });
  MessageRouter::AddListener<PrizeRewardsDropMessage>(
      [&reported](const PrizeRewardsDropMessage&) { reported += "end"; });
  auto& prizes = Make<PrizeRewardsViewModel>();
  const auto drop = [] { MessageRouter::RaiseMessage(RewardDropMessage{"", {Drop("gold", 1), Drop("gems", 1)}}); };
  drop();  // there is no view that could show them
  prizes.OnShow();
  drop();
  App->Frame();
  EXPECT_EQ(reported, "gold ");
  App->Frames(5);
  EXPECT_EQ(reported, "gold gems end");
}

TEST_F(RewardCardsTest, CardsAppearOneByOneOrAllAfterATap) {
  auto& popup = Engine::SceneObject::Create("popup");
  popup.Add<Engine::Canvas>().SortingOrder = 3;
  auto& won = popup.Add<WonViewModel>();
  const auto cards = Engine::Resources::Read<Engine::SceneObject>(
      R"({ "type": "Template", "copy": "Assets/Features/Rewards/reward_cards.template" })");
  Engine::Copy(*cards, popup);
  int32_t revealed = 0;
  bool isOver = false;
  const auto show = [&] {
    revealed = 0;
    isOver = false;
    const auto cards = RewardCards::Of({Drop("gold", 100), Drop("piece_ember", 5), Drop("wood", 12'000),
                                        std::make_shared<GIItemDropEntity>("gems", 3, true)});
    cards->OnRevealItem.Add([&](const Engine::Any&) { ++revealed; });
    cards->OnFinishAllAnimations.Add([&] { isOver = true; });
    won.Rewards = cards;
  };
  show();
  Wait(1.2f);
  EXPECT_EQ(revealed, 2);
  EXPECT_TRUE(CanRead("5") && !CanRead("3")) << Texts();
  EXPECT_FALSE(isOver);
  MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage());
  Wait(1);
  EXPECT_TRUE(isOver && CanRead("3")) << Texts();
  show();
  Wait(3);
  EXPECT_TRUE(isOver && revealed == 4);
}

}  // namespace
}  // namespace Quib
