// When the game requests the state of the player's events, and what they enable.
#include "app/samples/server/Alliances.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/character_tags.h"
#include "protocol/envelope.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsEventService.h"
#include "source/Features/LiveOps/Merchandising/HomeIconSlotsViewModel.h"
#include "source/Features/LiveOps/Merchandising/MerchandisingViewModel.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct LiveOpsEventTest : ClockedGame {
  static constexpr const char* Path = "/liveops/events/evaluate";

  static Engine::Ref<LiveOpsEventFacade> Events() { return Locator().Resolve<LiveOpsEventFacade>(); }
  static std::string Running() {
    std::string reported;
    for (const auto& event : Events()->GetPlayerEvents(ELiveOpsEventState::Started)) {
      if (event->ItemId.ends_with("_day")) reported += event->ItemId;  // other events last longer
    }
    return reported;
  }
};

TEST_F(LiveOpsEventTest, EventsAreRequestedAfterABattleButNotDuringIt) {
  ASSERT_TRUE(Begin(Midnight - 2 * Minute));
  const auto game = Locator().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::Pranking);
  const int32_t requestCount = Server.Count(Path);
  Play(200);
  EXPECT_EQ(Running(), "");
  EXPECT_EQ(Server.Count(Path), requestCount);
  game->RequestStateChange(GameState::Home);
  Play(2);
  EXPECT_EQ(Running(), "market_day");
  EXPECT_EQ(Server.Count(Path), requestCount + 1);
}

TEST_F(LiveOpsEventTest, AdvertisementsUseThePlayersStateOfTheirEvent) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Play(2);
  const auto banner = Events()->GetGachaBanner("gacha_premium");
  ASSERT_TRUE(banner);
  EXPECT_EQ(banner->Id(), "offer_storm");
  EXPECT_FALSE(Events()->GetGachaBanner("no_wheel"));
  std::string icons;
  for (const auto& icon : Events()->GetHomeIcons()) icons += icon->Id() + " ";
  // The icon for the spins waits for the app store, which doesn't exist here.
  EXPECT_EQ(icons, "offer_storm ");
}

TEST_F(LiveOpsEventTest, OffersFromALateResponseAppearAtOnce) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Server.DelayResponses(Path, 60'000);
  Reset();
  // FramesUntil would wait for the response before it continues.
  for (int32_t frame = 0; frame < 5000 && (frame < 100 || !IsHome()); ++frame) usleep(1000), App->Frame();
  ASSERT_TRUE(IsHome()) << Texts();
  const auto* home = Engine::Scenes::FindAll<HomeIconSlotsViewModel>().at(0);
  EXPECT_FALSE(home->ShowBackground);
  Server.DelayResponses(Path, 0);
  EXPECT_TRUE(App->FramesUntil([&] { return home->ShowBackground.Value(); }, 100));
}

TEST_F(LiveOpsEventTest, ADailyOffersIconStaysAtMidnight) {
  ASSERT_TRUE(Begin(Midnight - Minute));
  Wait(1);
  EXPECT_TRUE(CanRead("Storm")) << Texts();
  Play(double(Midnight - Server.Time()) / Second + 3);
  EXPECT_TRUE(CanRead("Storm")) << Texts();
}

TEST_F(LiveOpsEventTest, AnOfferRestartedWhileAsleepShowsItsNewEnd) {
  ASSERT_TRUE(Begin(Midnight - 2 * Hour));
  Wait(1);
  Sleep(9 * Hour);
  Play(3);
  EXPECT_NE(Texts().find("Storm | 16h 59m"), std::string::npos) << Texts();
}

// Advertisements for an event whose state has changed while the phone was asleep.
struct ChangedWhileAsleepTest : LiveOpsEventTest {
  bool StaysIfItIs(Client::TELiveOpsEventState state) {
    EXPECT_TRUE(Begin(Midnight - Hour));
    auto& banner = Engine::SceneObject::Create("banner").Add<MerchandisingViewModel>();
    banner.SetData(std::shared_ptr<IMerchandising>(Events()->GetHomeIcons().at(0)));
    banner.OnShow();
    Server.AlterResponses([state](Client::TBase& record) {
      auto* reply = dynamic_cast<Client::TResponseWrapper*>(&record);
      if (!reply || !reply->ModifiedPlayerModels.IsSet()) return;
      for (auto& event : reply->ModifiedPlayerModels->PlayerLiveOpsEventListResponse->PlayerLiveOpsEventList) {
        event.State = state;
        event.StartedDate = -1 - Day;  // with its duration of a day it never ends
      }
    });
    Sleep(2 * Hour);
    Wait(2);
    return !banner.IsHidden();
  }
};
TEST_F(ChangedWhileAsleepTest, AnAdvertisementClosesWithItsEvent) {
  EXPECT_FALSE(StaysIfItIs(Client::TELiveOpsEventState::ENDED));
}
TEST_F(ChangedWhileAsleepTest, AnAdvertisementStaysIfItsEventNeverEnds) {
  EXPECT_TRUE(StaysIfItIs(Client::TELiveOpsEventState::STARTED));
}

TEST_F(LiveOpsEventTest, ACharactersEventsKeepTheServersOrder) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TListToonTagsResponse*>(&record);
    if (!response) return;
    Client::TToonTags event = response->ActiveToonTags[0];
    for (const char* id : {"sea", "air"}) {
      event.EventId = event.TitleLocalizationKey = id;
      response->ActiveToonTags.push_back(event);
    }
  });
  ASSERT_TRUE(Begin(Midnight + Hour));
  std::vector<ToonTagsEventInfo> events;
  Events()->GetEventInfosByCharacterHashIdNonAlloc("chief", events);
  std::string titles;
  for (const ToonTagsEventInfo& event : events) titles += event.Title + " ";
  EXPECT_EQ(titles, "Star of the day sea air ");
}

TEST_F(LiveOpsEventTest, ANewLevelReloadsTheEvents) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Play(2);
  const int32_t requestCount = Server.Count(Path);
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  Play(2);
  EXPECT_EQ(Server.Count(Path), requestCount + 1);
}

TEST_F(LiveOpsEventTest, JoiningAnAllianceLoadsItsEvents) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Play(2);
  const auto counts = [this] {
    return std::pair(Server.Count(Path), Server.Count("/playermodel/listPlayerModelsByIds"));
  };
  auto before = counts();
  // The same record again is no change; another alliance in it is one.
  for (const auto& [alliance, requestCount] : {std::pair("owls", 1), {"owls", 0}, {"bears", 1}}) {
    Server.World()->Of<Samples::Alliances>().ById[alliance].Facts.AllianceId = alliance;
    Server.Player()->Of<Samples::Membership>() = {alliance, alliance, Client::TEStateInAlliance::JOINED, 1};
    Service<InventoryService>()->UpdatePlayerModels({});
    Play(2);
    const auto now = counts();
    EXPECT_EQ(now.first - before.first, requestCount);
    EXPECT_EQ(now.second - before.second, requestCount);
    before = now;
  }
}

TEST_F(LiveOpsEventTest, AnOfferEndsWithItsLastPurchase) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  const auto event = Locator().Resolve<GameItemFacade>()->GetGameItemById<GIStoreOfferEvent>("offer_tickets");
  const auto offer = Service<StoreService>()->GetStoreProductById("offer_tickets");
  for (auto [bought, left] : {std::pair(0, 3), {2, 1}, {3, 0}, {5, 0}}) {
    offer->PurchasesCount = bought;
    EXPECT_EQ(Events()->GetRemainingPurchases(*offer), left);
    EXPECT_EQ(Events()->HasNoPurchaseRestriction(*event), left > 0);
  }
  EXPECT_EQ(Events()->GetRemainingPurchases(*Service<StoreService>()->GetStoreProductById("offer_gems")), -1);
}

}  // namespace
}  // namespace Quib
