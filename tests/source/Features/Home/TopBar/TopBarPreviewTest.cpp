// Tests the bar on top of the screens: currencies, rewards that fly to them, energies.
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/periodic_rewards.h"
#include "protocol/scheduled_rewards.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct TopBarPreviewTest : testing::Test, TestScene {
  Engine::Ref<InventoryFacade> Inventory;
  std::optional<TopBarPreviewFacade> Bar;
  std::string Reported;

  TopBarPreviewTest() {
    Load("");
    LocalizationService::ShowLocalizationKeysOnly = true;
    Inventory =
        Glidan::ServiceFactory::Instance().RegisterSingleton<InventoryFacade>(Engine::MakeOwned<InventoryFacade>(
            Engine::Ref<InventoryService>(), Engine::Ref<GameItemFacade>(), Engine::Ref<FeatureItemService>()));
    Inventory->Currency.GoldId = "gold";
    Inventory->Currency.Gold = 1000;
    Bar.emplace(Inventory);
    Bar->OnPreviewChanged.Add([this](const std::vector<UIRewardType>& types) {
      for (UIRewardType type : types) Reported += Engine::EnumName(type) + " ";
      Reported += "; ";
    });
  }
  void Own(const std::vector<std::pair<std::string, int32_t>>& items, EPlayerItemType type) {
    InventoryItemsMessage message;
    for (const auto& [id, quantity] : items) {
      message.Items.push_back(std::make_shared<PlayerItem>("my_" + id, id, type, quantity));
    }
    Inventory->Currency.Update(message.Items);
    Morvent::MessageRouter::RaiseMessage(message);
  }
  static void Announce() {
    HUDInfoPreviewMessage message;
    message.PreviewType = UIRewardType::Gold;
    Morvent::MessageRouter::RaiseMessage(message);
  }
  static void Arrive(int32_t amount) {
    HUDInfoConfirmationMessage message;
    message.PreviewType = UIRewardType::Gold;
    message.Amount = amount;
    Morvent::MessageRouter::RaiseMessage(message);
  }
};

TEST_F(TopBarPreviewTest, RewardsAreCountedAsTheyArrive) {
  Arrive(1);  // is ignored: no reward was announced
  EXPECT_EQ(Bar->Gold(), 1000);
  Announce(), Announce();
  Arrive(50);
  Own({{"gold", 1120}}, EPlayerItemType::Currency);
  EXPECT_EQ(Bar->Gold(), 1050);
  Arrive(70);
  EXPECT_EQ(Bar->Gold(), 1120);
  EXPECT_EQ(Reported, "");
  Own({{"gold", 900}}, EPlayerItemType::Currency);
  EXPECT_EQ(Bar->Gold(), 900);
  Own({{"wood", 3}, {"iron", 4}}, EPlayerItemType::Material);
  Own({{"chair", 1}}, EPlayerItemType::Vanity);
  EXPECT_EQ(Reported, "Gold ; Material Material ; ");
  EXPECT_EQ(Bar->TryGetCurrencyType("gold"), ECurrencyType::Gold);
  EXPECT_FALSE(Bar->TryGetCurrencyType("chair"));
  EXPECT_FALSE(Bar->TryGetCurrencyType(""));
}

TEST_F(TopBarPreviewTest, TheNewestScreenDecidesWhichCurrenciesAreShown) {
  std::string places;
  const auto read = [](const TopBarPreviewFacade::Currencies& currencies) {
    std::string names;
    for (ECurrencyType place : currencies) names += Engine::EnumName(place) + " ";
    return names;
  };
  Bar->OnOverrideTopBarCurrencies.Add([&](const auto& currencies, const auto&) { places = read(currencies); });
  Bar->ResetCurrenciesFromCurrentUIState.Add([&] { places = "its own"; });

  SharedGuard screen = Bar->Hold({ECurrencyType::Gold});
  SharedGuard popup = Bar->Hold({ECurrencyType::Gem}, {{"wood", {}}});
  EXPECT_EQ(places, "Gem ");
  ASSERT_TRUE(Bar->HeldPlaces());
  EXPECT_EQ(Bar->HeldPlaces()->Items.front().ItemId, "wood");
  screen = Bar->Hold({ECurrencyType::Alliance});  // the screen shows itself again while the popup is open
  popup.reset();
  EXPECT_EQ(places, "Alliance ");
  screen.reset();
  EXPECT_EQ(places, "its own");
  EXPECT_FALSE(Bar->HeldPlaces());

  popup = Bar->Hold({});
  Bar.reset();  // the game is reset while a popup is open
}

TEST(RewardKindTest, EachItemFliesToItsPlaceInTheBar) {
  auto token = [](Client::TETokenBehaviour behaviour) {
    Client::TToken record;
    record.Behaviour = behaviour;
    return HUDInfoMessage(*MakeItem<GIToken>(record)).PreviewType;
  };
  auto currency = [](Client::TECurrencyBehaviour behaviour) {
    Client::TCurrency record;
    record.CurrencyBehaviour = behaviour;
    return HUDInfoMessage(*MakeItem<GICurrency>(record)).PreviewType;
  };
  EXPECT_EQ(token(Client::TETokenBehaviour(int32_t(TokenBehaviour::SpinRefill))), UIRewardType::Ticket);
  EXPECT_EQ(token(Client::TETokenBehaviour(int32_t(TokenBehaviour::PremiumSpinRefill))), UIRewardType::GoldenTicket);
  EXPECT_EQ(token(Client::TETokenBehaviour(int32_t(TokenBehaviour::Shield))), UIRewardType::Unknown);
  EXPECT_EQ(currency(Client::TECurrencyBehaviour(int32_t(CurrencyBehaviour::SoftCurrency))), UIRewardType::Gold);
  EXPECT_EQ(currency(Client::TECurrencyBehaviour(int32_t(CurrencyBehaviour::HardCurrency))), UIRewardType::Gem);
  EXPECT_EQ(HUDInfoMessage(*MakeItem<GIMaterial>(Client::TMaterial())).PreviewType, UIRewardType::Material);
}

// ---- Energies

struct Clock : GlobalTimeFacade {
  int64_t Now = 10'000'000;
  int64_t ServerTime() const override { return Now; }
};
struct Catalogue : GameItemFacade {  // 1 energy in ten minutes
  Catalogue() : GameItemFacade({}) {
    Client::TPeriodicRewardType refill;
    refill.PeriodicReward->Amount = 1;
    refill.PeriodicReward->Period = 600'000;
    Refill = MakeItem<GIPeriodicReward>(refill);
  }
  std::shared_ptr<GIModel> GetModelById(const std::string&, GameItemType) const override { return Refill; }
  std::shared_ptr<GIPeriodicReward> Refill;
};

TEST_F(TopBarPreviewTest, SpentEnergyCountsDownToItsRefill) {
  auto& locator = Glidan::ServiceFactory::Instance();
  locator.RegisterSingleton<GameItemFacade>(Engine::MakeOwned<Catalogue>());
  auto texts = locator.Resolve<LocalizationService>();
  Clock time;
  PlayerScheduledPeriodicReward refill{Client::TScheduledPeriodicReward()};
  refill.LastUpdate = time.Now - 30'000;
  BattleEnergyItem energy;

  energy.UpdateValue(time, &refill, 1, 5);
  EXPECT_EQ(energy.Value(), "1/5");
  energy.UpdateValue(time, &refill, 0, 5);
  EXPECT_TRUE(energy.IsCountingDown());
  for (int32_t seconds : {570, 270}) {  // five minutes pass without a frame: the device sleeps
    energy.UpdateTimer(time, *texts);
    EXPECT_EQ(energy.Value(), TimeFormat::FormatTime(seconds, *texts));
    time.Now += 300'000;
  }
  energy.UpdateTimer(time, *texts);
  EXPECT_FALSE(energy.IsCountingDown());
  EXPECT_EQ(energy.Value(), "");

  energy.UpdateValue(time, &refill, 5, 5);  // full: the clock stands still until the player spends energy
  time.Now += 10'000'000;
  energy.UpdateValue(time, &refill, 4, 5);
  EXPECT_EQ(refill.LastUpdate, time.Now + 5000);
  EXPECT_EQ(energy.Value(), "4/5");
  refill.LastUpdate = 7;
  energy.UpdateValue(time, &refill, 3, 5);
  EXPECT_EQ(refill.LastUpdate, 7);
}

}  // namespace
}  // namespace Quib
