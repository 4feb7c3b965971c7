// The wheels: the price and the prizes of a spin, even if the server refuses it or the response is lost, and wheels
// that take turns.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/recipe_responses.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/GachaSetupLoader.h"
#include "source/Features/Gacha/Summary/GachaDropOrder.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/ActionScheduler.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Newcomer.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;

constexpr const char* _look = "The connection dropped. Check what you have before you try again.";

struct WheelsTest : StartedGame {
  Engine::Ref<GachaFacade> Wheels;
  Engine::Ref<InventoryFacade> Inventory;
  std::vector<bool> Received;  // for each spin, whether it has succeeded

  void SetUp() override {
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& token : owned->Items.PlayerTokenListResponse->PlayerTokenList)
      token.Quantity = token.ItemId == "campaign_energy" ? 100 : 20;  // full, so none is refilled meanwhile
    Start();
    ASSERT_TRUE(GoHome());
    Wheels = ServiceLookup();
    Inventory = ServiceLookup();
    Morvent::MessageRouter::AddListener<GachaResultsMessage>(
        [this](const GachaResultsMessage& message) { Received.push_back(message.Success); });
  }
  bool Spin(size_t button) {
    const bool isSpinning = Wheels->OpenGacha(Wheels->GetButtons(*Wheels->CurrentGacha())[button]);
    if (isSpinning) App->FramesUntil([&] { return Wheels->HasDrop(); });
    return isSpinning;
  }
  int32_t Has(const std::string& itemId) { return Inventory->GetItemQuantity(itemId); }
};

TEST_F(WheelsTest, TenSpinsCostTheirTicketsWhenTheServerAccepts) {
  EXPECT_EQ(Wheels->CurrentGachaTag(), "north");
  Server.Refuse("/recipe/processOpenMultiGachaRecipe", Client::TECustomErrorType::ERROR_RECIPE_PRODUCE_RESULTS);
  const auto buttons = Wheels->GetButtons(*Wheels->CurrentGacha());
  ASSERT_TRUE(Wheels->OpenGacha(buttons[1]));
  EXPECT_EQ(Inventory->Token.Tickets, 11);
  EXPECT_FALSE(Wheels->OpenGacha(buttons[1]));  // a second tap
  Server.InjectFault("/playermodel/", Fault::Refused);
  App->FramesUntil([&] { return Wheels->HasDrop(); });
  EXPECT_EQ(Inventory->Token.Tickets, 20);
  WaitForResponses();
  ASSERT_TRUE(GoHome());

  const int32_t iron = Has("iron");
  ASSERT_TRUE(Spin(1));
  EXPECT_EQ(Received, (std::vector<bool>{false, true}));
  EXPECT_EQ(Inventory->Token.Tickets, 11);
  EXPECT_EQ(Has("iron"), iron + 12);
  ASSERT_EQ(Wheels->PendingDropFeedbacks().size(), 10u);
  const auto& drops = Wheels->PendingDropFeedbacks();
  EXPECT_EQ(drops[0]->FeedbackBaseAmount, iron);
  EXPECT_EQ(drops[3]->FeedbackBaseAmount, iron + 3);
  EXPECT_TRUE(drops[2]->IsJackpot);
  EXPECT_EQ(drops[2]->ItemId, "piece_ember");
}

// Uses a server that only lists items that the player has.
TEST_F(WheelsTest, ASpinIsRefusedIfAnotherDeviceSpentTheTickets) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* items = dynamic_cast<Client::TListPlayerModelsResponse*>(&record);
    if (!items) return;
    auto& tokens = items->PlayerTokenListResponse->PlayerTokenList;
    std::erase_if(tokens, [](const auto& token) { return token.Quantity == 0; });
  });
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "ticket", 20); });
  Inventory->UpdatePlayerModels({});
  WaitForResponses();
  ASSERT_TRUE(Spin(0));
  EXPECT_EQ(Received, std::vector<bool>{false});
  EXPECT_EQ(Inventory->Token.Tickets, 0);
}

TEST_F(WheelsTest, ASpinWhoseResponseIsLostIsPaidOnceAndGivesItsPrize) {
  const int32_t iron = Has("iron");
  Server.InjectFault("/recipe/processOpenMultiGachaRecipe", Fault::Garbled);
  ASSERT_TRUE(Spin(0));
  EXPECT_EQ(Received, std::vector<bool>{false});
  EXPECT_EQ(Inventory->Token.Tickets, 19);
  EXPECT_EQ(Has("iron"), iron + 3);
  WaitForResponses();
  EXPECT_EQ(Inventory->Token.Tickets, 19);
  EXPECT_TRUE(Shows("REWARD_SYSTEM_POPUP")) << Texts();
}

// The server doesn't execute the spin, but the player gets something from elsewhere.
TEST_F(WheelsTest, RefilledEnergyIsNotTakenForAPrize) {
  for (const int32_t energies : {1, 2}) {  // one is refilled automatically; two were bought
    Server.InjectFault("/recipe/processOpenMultiGachaRecipe", Fault::Fails);
    Server.RunAsPlayer([&](Samples::ServerCall& call) { Samples::Give(call, "campaign_energy", energies); });
    ASSERT_TRUE(Spin(0));
    WaitForResponses();
    App->Frames(10);
    EXPECT_EQ(CanRead(_look), energies == 1) << Texts();
    EXPECT_EQ(Shows("REWARD_SYSTEM_POPUP"), energies == 2) << Texts();
    ASSERT_TRUE(GoHome());
  }
}

TEST_F(WheelsTest, ASpinsPriceIsShownOnceTheItemsAreReloaded) {
  Server.InjectFault("/recipe/processOpenMultiGachaRecipe", Fault::Garbled);
  Server.InjectFault("/playermodel/", Fault::Refused, 3);
  ASSERT_TRUE(Spin(0));
  WaitForResponses();
  EXPECT_EQ(Inventory->Token.Tickets, 20);
  EXPECT_TRUE(App->FramesUntil([&] { return Inventory->Token.Tickets == 19; }, 1500));
}

// The response to an older request arrives together with that of the spin, or after it.
TEST_F(WheelsTest, ALateResponseDoesNotReturnATicket) {
  const std::string path = "/playermodel/listPlayerModelsByIds";
  int32_t tickets = 20;
  for (const int32_t delay : {0, 300}) {
    const int32_t requestCount = Server.Count(path);
    Server.DelayResponses(path, delay);
    Inventory->RefreshItemByUniqueId("ticket", {});
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) > requestCount; }));
    ASSERT_TRUE(Spin(0));
    EXPECT_EQ(Inventory->Token.Tickets, --tickets) << delay;
    WaitForResponses();
    EXPECT_EQ(Inventory->Token.Tickets, tickets) << delay;
  }
}

TEST_F(WheelsTest, GadgetsFromAWheelArriveEvenIfTheResponseIsLost) {
  for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
       auto& wheel : catalogue->Models.GachaListResponse->GachaList) {
    for (auto& wedge : wheel.GachaWedges) wedge.Label = "drop_rare_storm";
  }
  const auto count = [this] { return Inventory->GetItemsByType(EPlayerItemType::Gadget).size(); };
  const size_t before = count();
  ASSERT_TRUE(Spin(0));
  ASSERT_EQ(Wheels->PendingDropFeedbacks().size(), 1u);
  const auto& drop = *Wheels->PendingDropFeedbacks()[0];
  EXPECT_EQ(drop.ItemId, "drop_rare_storm");
  EXPECT_EQ(drop.Amount, 3);
  int32_t shown = 0;
  for (const auto& gadget : drop.PlayerItemDropsAsyncList) {
    gadget->GetPlayerItemAsync([&](const auto& item) { shown += item != nullptr; });
  }
  EXPECT_EQ(shown, 3);
  EXPECT_EQ(count(), before + 3);

  Server.InjectFault("/recipe/processOpenMultiGachaRecipe", Fault::Garbled);
  ASSERT_TRUE(Spin(0));
  EXPECT_TRUE(App->FramesUntil([&] { return count() == before + 6; }, 1500));
  EXPECT_TRUE(App->FramesUntil([] { return CanRead(_look); })) << Texts();  // a ticket was paid, but no prize was shown
}

TEST_F(WheelsTest, AnyItemOfTheCatalogueCanBeAPrize) {
  for (const char* id : {"gold", "ticket", "potion_small", "sage", "wood"}) {
    Server.AlterResponses([id](Client::TBase& record) {  // `ItemDrops` is enough
      auto* response = dynamic_cast<Client::TOpenMultiGachaRecipeResponse*>(&record);
      if (!response) return;
      response->GachasOpen.at(0).RequestItemDrops.clear();
      Client::TItemDrop prize;
      prize.ItemId = id;
      prize.Amount = 2;
      response->GachasOpen.at(0).ItemDrops = {prize};
    });
    Received.clear();
    ASSERT_TRUE(Spin(0)) << id;
    EXPECT_EQ(Received, std::vector<bool>{true}) << id;
    ASSERT_EQ(Wheels->PendingDropFeedbacks().size(), 1u) << id;
    EXPECT_EQ(Wheels->PendingDropFeedbacks()[0]->ItemId, id);
    EXPECT_EQ(Wheels->PendingDropFeedbacks()[0]->Amount, 2) << id;
  }
}

struct BeforeGadgetsTest : WheelsTest {
  void SetUp() override {
    Server.World()->Of<Samples::LockedFeatures>().insert("gadgets");
    WheelsTest::SetUp();
  }
};
TEST_F(BeforeGadgetsTest, GadgetsCanBeWonBeforeTheirFeatureIsUnlocked) {
  ASSERT_TRUE(Spin(1));  // the wheel stops at each wedge
  EXPECT_EQ(Received, std::vector<bool>{true});
  ASSERT_EQ(Wheels->PendingDropFeedbacks().size(), 10u);
  const auto& gadget = *Wheels->PendingDropFeedbacks()[4];
  EXPECT_EQ(gadget.PlayerItemDropsAsyncList.size(), 3u);
  EXPECT_EQ(gadget.PicturePath, "Assets/UI/Icons/Materials/gadget.svg");  // its own picture isn't known yet
}

TEST_F(WheelsTest, AVideoPaysForOneSpin) {
  const int32_t iron = Has("iron");
  const auto button = Wheels->GetButtons(*Wheels->CurrentGacha())[2];
  const auto extras = AdvertisementManager::GachaExtras("gacha_north", button.ButtonId, button.RecipeId);
  EXPECT_FALSE(Wheels->OpenAdsGacha(extras, Wheels->GetButtons(*Wheels->CurrentGacha())[0]));
  ASSERT_TRUE(Wheels->OpenAdsGacha(extras, button));  // the player hasn't watched a video, so the server will refuse
  EXPECT_FALSE(Wheels->OpenAdsGacha(extras, button));
  App->FramesUntil([&] { return !Received.empty(); });
  EXPECT_EQ(Received, std::vector<bool>{false});
  ASSERT_TRUE(GoHome());

  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 1;
  ASSERT_TRUE(Wheels->OpenAdsGacha(extras, button));
  App->FramesUntil([&] { return Wheels->HasDrop(); });
  EXPECT_EQ(Wheels->PendingDropFeedbacks().at(0)->FeedbackBaseAmount, iron);
  EXPECT_EQ(Has("iron"), iron + 3);
  EXPECT_EQ(Inventory->Token.Tickets, 20);
}

// While the wheel spins, a link may open another one, or the event of the first one may end.
TEST_F(WheelsTest, PrizesBelongToTheSpunWheelEvenIfAnotherIsSelected) {
  ASSERT_TRUE(Wheels->OpenGacha(Wheels->GetButtons(*Wheels->CurrentGacha())[1]));
  Wheels->SelectGacha("none");
  App->FramesUntil([&] { return Wheels->HasDrop(); });
  EXPECT_EQ(Received, std::vector<bool>{true});
  ASSERT_EQ(Wheels->PendingDropFeedbacks().size(), 10u);
  EXPECT_TRUE(Wheels->PendingDropFeedbacks()[2]->IsJackpot);
}

TEST_F(WheelsTest, AVideoPaysForItsWheelEvenIfAnotherIsShownByThen) {
  const auto button = Wheels->GetButtons(*Wheels->CurrentGacha())[2];
  const auto extras = AdvertisementManager::GachaExtras("gacha_north", button.ButtonId, button.RecipeId);
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 1;
  Wheels->SelectGacha("none");
  ASSERT_TRUE(Wheels->OpenAdsGacha(extras, button));
  App->FramesUntil([&] { return Wheels->HasDrop(); });
  EXPECT_EQ(Received, std::vector<bool>{true});
}

TEST_F(WheelsTest, ThePrizesAreGroupedAndTheBestComeFirst) {
  const auto sorted = [](const std::vector<std::pair<const char*, bool>>& prizes) {
    std::vector<std::shared_ptr<GachaDrop>> drops;
    for (const auto& [id, isJackpot] : prizes) {
      drops.push_back(std::make_shared<GachaDrop>());
      drops.back()->ItemId = id;
      drops.back()->ItemType = The<GameItemFacade>()->GetModelById(id)->Type();
      drops.back()->IsJackpot = isJackpot;
      drops.back()->Index = int32_t(drops.size());
    }
    SortGachaDrops(drops);
    std::string order;
    for (const auto& drop : drops) order += drop->ItemId + std::to_string(drop->Index) + " ";
    return order;
  };
  EXPECT_EQ(sorted({{"wood", false}, {"iron", false}, {"wood", false}, {"wood", false}}), "wood1 wood4 wood3 iron2 ");
  EXPECT_EQ(sorted({{"drop_rare_storm", false},
                    {"wood", false},
                    {"piece_ember", false},
                    {"piece_frost", false},
                    {"piece_ember", false},
                    {"iron", true}}),
            "iron6 piece_frost4 piece_ember3 piece_ember5 wood2 drop_rare_storm1 ");
}

TEST_F(WheelsTest, WheelsOfOneTabTakeTurns) {
  const int64_t hour = 3'600'000;
  Server.SetTime((Server.Time() / hour + 1) * hour + hour / 2);
  Inventory->UpdatePlayerModels({});
  WaitForResponses();
  Wheels->SelectGacha("seasons");
  Wheels->StartGachaRotationTimer();
  const std::string first = Wheels->CurrentGacha()->Id(), next = Wheels->GetNextGacha("")->Id();
  EXPECT_NE(first, next);
  EXPECT_NEAR(double(Wheels->TimeLeftToNextRotation()), double(hour / 2), 60'000);

  // This is how a screen selects the next wheel. The server refuses the first request.
  Wheels->OnGachaRotated().Add([this] { Wheels->SelectGacha(Wheels->CurrentGachaTag()); });
  const std::string path = "/playermodel/listPlayerModelsByIds";
  The<ActionScheduler>()->CancelScheduledActionsByTag("alliance_details_refresh");  // it sends the same request
  const int32_t requestCount = Server.Count(path);
  Server.Refuse(path, Client::TECustomErrorType::ERROR_RECIPE_INTERNAL);
  Server.AdvanceTime(hour);
  Inventory->UpdateSharedModels({});  // the game learns the time from any response
  EXPECT_TRUE(App->FramesUntil([&] { return Wheels->CurrentGacha()->Id() == next; }));
  Play(20);
  EXPECT_EQ(Server.Count(path), requestCount + 1);
  EXPECT_TRUE(App->FramesUntil([&] { return Wheels->TimeLeftToNextRotation() > 0; }, 5000));
  EXPECT_EQ(Wheels->CurrentGacha()->Id(), next);
  EXPECT_EQ(Server.Count(path), requestCount + 2);

  EXPECT_EQ(Wheels->GetButtons(*Wheels->CurrentGacha()).size(), next == "gacha_south" ? 1u : 3u);
  EXPECT_TRUE(Spin(0));
}

TEST_F(WheelsTest, TheSelectedWheelCanBeReplaced) {
  const std::string tag = Wheels->CurrentGachaTag();
  ASSERT_NE(Wheels->CurrentGacha()->Id(), "gacha_south");
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& offer : owned->Items.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList) {
    for (auto& group : offer.GachaReferenceGroupList) {
      for (auto& place : group.PrioritizedModelReferences) {
        if (place.Tag == tag) place.ModelReferenceIdentifier = {"gacha_south"};
      }
    }
  }
  Morvent::MessageRouter::AddListener<RegionSelectedMessage>([](const RegionSelectedMessage&) {
    ADD_FAILURE() << "The wheels' screen isn't open, but their background is shown.";
  });
  Inventory->UpdatePlayerModels({});
  WaitForResponses();
  EXPECT_EQ(Wheels->CurrentGacha()->Id(), "gacha_south");
}

TEST_F(WheelsTest, ALinkFindsItsWheelWhateverTheTagsCase) {
  const auto references = Wheels->GetGachaReferences();
  std::ranges::find(references, "gacha_premium", [](const auto& reference) { return reference->Tag; })->get()->Tag =
      "Heroes";
  DeepLinkManager::Instance().OpenInternalLink("fablorn://gacha?tag=HEROES");
  EXPECT_TRUE(App->FramesUntil([&] { return Wheels->CurrentGachaTag() == "Heroes"; }));
}

struct NewcomersWheelsTest : Newcomer {
  static std::string Choice() {
    std::string tags;
    for (const auto& setup : The<GachaFacade>()->GetGachaSetupsProvider().GetGachaImpls()) tags += setup->Name + " ";
    return tags;
  }
};

TEST_F(NewcomersWheelsTest, WheelsOfEventsWaitForTheEndOfTheTutorial) {
  Client::TNewWheelsLiveOpsEvent model;
  model.Id = "week_of_heroes";
  model.NewWheelsTags = {"gacha_premium"};
  model.Duration = -1;
  Service<GameItemService>()->AddClientSideGameItem(MakeItem<GIGachaEvent>(model));
  EXPECT_EQ(Choice(), "north seasons gacha_premium ");
  Client::TPlayerLiveOpsEvent event;
  event.Id = "my_week";
  event.LiveopsEventId = model.Id;
  event.State = Client::TELiveOpsEventState::STARTED;
  event.EndDate = Server.Time() + 1'000'000;
  Service<InventoryService>()->CacheUpdate({std::make_shared<PlayerItemLiveOpsEvent>(event)}, {});
  EXPECT_EQ(Choice(), "north seasons ");
}

}  // namespace
}  // namespace Quib
