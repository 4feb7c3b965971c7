// The inventory's automatic actions when the player has earned something, and the handling of refused calls.
#include "source/Game/Inventory/InventoryFacade.h"

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "client/Request.h"
#include "client/ThriftConvert.h"
#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/character_recipes.h"
#include "protocol/envelope.h"
#include "protocol/player_characters.h"
#include "protocol/profile_requests.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/LostResponses.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;

struct InventoryFacadeTest : StartedGame {
  Engine::Ref<InventoryFacade> Facade;
  Engine::Ref<InventoryService> Service;

  void Play() {
    Start();
    ASSERT_TRUE(GoHome());
    Facade = Locator().Resolve<InventoryFacade>();
    Service = Locator().Resolve<ClientServices>()->Get<InventoryService>();
  }
  auto Owned() { return Server.Player().Of<Samples::Inventory>(); }  // the inventory at the server
  void HaveExperience(int32_t experience) {                          // at the server and in the game
    const auto owned = Owned();
    auto& progress = owned->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0];
    progress.CurrentLevelExperience = experience;
    Service->CacheUpdate({std::make_shared<PlayerItemExperience>(progress)}, {});
  }
  void ReceiveOldResponse(int64_t place = 0) {  // a response that is older than all data of the game, with 7 gold
    Client::TResponseWrapper reply;
    auto& gold = reply.ModifiedPlayerModels->PlayerCurrencyListResponse->PlayerCurrencyList.emplace_back();
    gold.Id = "my_gold";
    gold.ItemId = "gold";
    gold.Quantity = 7;
    Client::TypedParsedServiceResponse<Client::TBase> late(Client::ThriftConvert::SerializeObject(reply));
    late.ServerTime = 1000;
    late.SentAt = late.ReceivedAt = place;
    Locator().Resolve<ClientServices>()->PassOnChanges(late);
  }
  Client::TRecipeIngredient Price(const std::string& itemId, int32_t amount) {
    Client::TRecipeIngredient price;
    price.ItemId = itemId;
    price.Amount = amount;
    return price;
  }
};

TEST_F(InventoryFacadeTest, ACurrencyThatReplacesGoldIsReported) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& currencies = catalogue->Models.CurrencyListResponse->CurrencyList;
    currencies.emplace_back().Id = "shells";
    currencies.emplace_back().Id = "pearls";
    currencies.back().CurrencyBehaviour = Client::TECurrencyBehaviour::WEBPORTAL;
    catalogue->Publish();
  }
  Play();
  std::string reported;
  for (const Engine::LogLine& line : Engine::Log::Lines()) reported += line.Text + "\n";
  EXPECT_NE(reported.find("shells replaces gold"), std::string::npos);
  EXPECT_EQ(reported.find("pearls replaces"), std::string::npos);
}

TEST_F(InventoryFacadeTest, ALevelIsRewardedOnceHoweverMuchExperienceArrives) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.UpgradePlayerLevelRecipeListResponse->UpgradePlayerLevelRecipeList[0].Ingredients = {
        Price("wood", 2)};
    catalogue->Publish();
  }
  Play();
  std::vector<LevelUpMessage> levels;
  MessageRouter::AddListener<LevelUpMessage>([&](const LevelUpMessage& message) { levels.push_back(message); });
  for (int32_t experience : {1999, 2000, 2300, 2600}) {  // the last two arrive while the new level is being requested
    HaveExperience(experience);
    EXPECT_EQ(Facade->GetItemQuantity("wood"), experience < 2000 ? 20 : 18);
  }
  ASSERT_TRUE(App->FramesUntil([&] { return !levels.empty(); }));
  App->Frames(50);
  ASSERT_EQ(levels.size(), 1u);
  EXPECT_EQ(dynamic_cast<PlayerItemExperience&>(*levels[0].Experience).Level, 8);
  EXPECT_EQ(levels[0].ItemDrops.at(0)->ItemId, "gems");
  EXPECT_EQ(Facade->PlayerExperience.Level, 8);
  EXPECT_EQ(Facade->PlayerExperience.CurrentLevelXp, 600);
  EXPECT_EQ(Facade->Currency.Gem, 105);
  EXPECT_EQ(Facade->GetItemQuantity("wood"), 18);
}

TEST_F(InventoryFacadeTest, AFreeLevelOnlyNeedsTheExperience) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.UpgradePlayerLevelRecipeListResponse->UpgradePlayerLevelRecipeList[0].ApplicableTo = {};
    catalogue->Publish();
  }
  Play();
  HaveExperience(2000);
  EXPECT_TRUE(App->FramesUntil([&] { return Facade->PlayerExperience.Level == 8; }));
}

TEST_F(InventoryFacadeTest, ANewCatalogueUpdatesCachedValues) {
  Play();
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    for (auto& curve : catalogue->Models.RewardedLevelCurveListResponse->RewardedLevelCurveList) {
      for (auto& [_, entry] : curve.RewardedLevelCurveEntries) entry.Value = 3456;
    }
    catalogue->Publish();
  }
  bool isUpdated = false;
  Locator().Resolve<ClientServices>()->Get<GameItemService>()->UpdateDataModel([&] { isUpdated = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isUpdated; }));
  EXPECT_EQ(Facade->PlayerExperience.TargetLevelXp, 3456);
}

TEST_F(InventoryFacadeTest, RecipesMissingInANewCatalogueAreNotUsed) {
  Play();
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.UpgradePlayerLevelRecipeListResponse->UpgradePlayerLevelRecipeList[0].Id = "recipe_level_new";
    catalogue->Publish();
  }
  bool isUpdated = false;
  Locator().Resolve<ClientServices>()->Get<GameItemService>()->UpdateDataModel([&] { isUpdated = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isUpdated; }));
  Owned()->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].CurrentLevelExperience = 2000;
  Service->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([&] { return Facade->PlayerExperience.Level == 8; }));
}

TEST_F(InventoryFacadeTest, AmountsStopAtTheMaximum) {
  Play();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gold", INT32_MAX); });
  Service->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([&] { return Facade->GetItemQuantity("gold") == INT32_MAX; }));
}

TEST_F(InventoryFacadeTest, TheLastItemOfAKindDisappearsWithTheServers) {
  Play();
  ASSERT_TRUE(Facade->GetItem("potion_small"));
  const auto crate = Facade->GetItemByPlayerItemId("crate_1");
  Owned()->Items.PlayerPotionListResponse->PlayerPotionList.clear();  // as on another device
  Service->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([&] { return !Facade->GetItem("potion_small"); }));
  EXPECT_TRUE(Facade->GetItem("gold"));
  EXPECT_TRUE(crate && Facade->GetItemByPlayerItemId("crate_1") == crate);
}

TEST_F(InventoryFacadeTest, ACharactersLevelRisesBeforeScreensAreNotified) {
  Play();
  std::vector<int32_t> seen;  // mend's levels when screens are notified
  MessageRouter::AddListener<InventoryItemsMessage>([&](const InventoryItemsMessage& message) {
    for (const auto& item : message.Items) {
      if (item->ItemId == "mend") seen.push_back(dynamic_cast<PlayerItemCharacter&>(*item).Level);
    }
  });
  bool isDone = false;
  auto potion = Locator().Resolve<GameItemFacade>()->GetGameItemById<GIPotion>("potion_small");
  Facade->ConsumePotions("mend", "recipe_potion", {potion, potion}, [&](bool done) { isDone = done; });
  ASSERT_TRUE(App->FramesUntil([&] { return !seen.empty(); }));
  EXPECT_TRUE(isDone);
  EXPECT_EQ(seen, std::vector<int32_t>{3});  // 50 for the first level, 100 for the second, and 50 left
  EXPECT_EQ(Facade->GetItemQuantity("potion_small"), 8);
  EXPECT_EQ(Server.Count("/recipe/processUpgradeCharacterLevelRecipe"), 1);
}

TEST_F(InventoryFacadeTest, ACharacterIsUnlockedOnceWithItsPieces) {
  Play();
  std::vector<std::string> unlocked;
  MessageRouter::AddListener<NewCharacterUnlockedMessage>(
      [&](const NewCharacterUnlockedMessage& message) { unlocked.push_back(message.NewItem->ItemId); });
  EXPECT_FALSE(Facade->UnlockCharacter("frost"));  // not enough pieces
  EXPECT_FALSE(Facade->UnlockCharacter("chief"));  // the player already owns the chief
  EXPECT_TRUE(Facade->UnlockCharacter("ember"));
  EXPECT_TRUE(Facade->UnlockCharacter("ember"));
  ASSERT_TRUE(App->FramesUntil([&] { return !unlocked.empty(); }));
  WaitForResponses();
  EXPECT_EQ(unlocked, std::vector<std::string>{"ember"});
  EXPECT_EQ(Server.Count("/recipe/processUnlockCharacterRecipe"), 1);
  EXPECT_EQ(Facade->GetItemQuantity("piece_ember"), 2);
}

// Campaigns, events and features wait for a new level, boosts and teams for a new character.
TEST_F(InventoryFacadeTest, GainsFromALostResponseAreAnnouncedLater) {
  Play();
  std::string reported;
  MessageRouter::AddListener<NewCharacterUnlockedMessage>(
      [&](const NewCharacterUnlockedMessage& message) { reported += message.NewItem->ItemId + " "; });
  MessageRouter::AddListener<LevelUpMessage>([&](const LevelUpMessage& message) {
    reported += std::to_string(dynamic_cast<PlayerItemExperience&>(*message.Experience).Level) + " ";
  });
  Server.InjectFault("/recipe/processUnlockCharacterRecipe", Samples::Fault::Broken);
  EXPECT_TRUE(Facade->UnlockCharacter("ember"));
  ASSERT_TRUE(App->FramesUntil([&] { return Facade->GetItem("ember") != nullptr; }));
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(reported, "ember ");

  const int32_t requestCount = Server.Count("/feature/list");
  Server.InjectFault("/recipe/processUpgradePlayerLevelRecipe", Samples::Fault::Broken);
  Owned()->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].CurrentLevelExperience = 2000;
  Service->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([&] { return Facade->PlayerExperience.Level == 8; }));
  WaitForResponses();
  EXPECT_EQ(reported, "ember 8 ");
  EXPECT_EQ(Server.Count("/feature/list"), requestCount + 1);
}

TEST_F(InventoryFacadeTest, ACrateIsOpenedOrStaysAsItWas) {
  Play();
  auto crate = Facade->GetItemByPlayerItemId<PlayerItemCrate>("crate_1");
  ASSERT_TRUE(crate);
  std::string received;
  MessageRouter::AddListener<RewardDropMessage>([&](const RewardDropMessage& message) {
    received += message.RewardId + " " + std::to_string(message.Drops.size()) + " ";
  });
  MessageRouter::AddListener<AssignCrateMessage>(
      [&](const AssignCrateMessage& message) { received += message.Assigned ? "assigned " : "away "; });
  auto open = [&] {
    received.clear();
    Facade->RequestInstantOpenCrate(
        nullptr, crate, "recipe_open_wood_now", [&] { received += "done"; }, [&] { received += "failed"; });
    App->FramesUntil([&] { return received.ends_with("done") || received.ends_with("failed"); });
    return received;
  };
  Server.Refuse("/recipe/processInstantOpenCrateRecipe", Client::TECustomErrorType::ERROR_RECIPE_CONTESTED_CRATE);
  EXPECT_EQ(open(), "failed");
  EXPECT_EQ(open(), "crate_1 2 away done");
  EXPECT_FALSE(Facade->GetItemByPlayerItemId("crate_1"));
  EXPECT_TRUE(Facade->GetItem("crate_wood"));  // another crate of this kind
  EXPECT_EQ(Facade->Currency.Gold, 5100);

  auto second = Facade->GetItemByPlayerItemId<PlayerItemCrate>("crate_2");
  Server.Refuse("/crate/v1/discardSharedCrate", Client::TECustomErrorType::ERROR_RECIPE_CONTESTED_CRATE);
  Facade->RequestDiscardCrate("crate_2");
  EXPECT_EQ(second->State, ECrateState::Unknown);
  EXPECT_TRUE(App->FramesUntil([&] { return second->State == ECrateState::Unassigned; }));
}

// The list of crates is requested regularly. A response from before the opening must not bring the crate back.
TEST_F(InventoryFacadeTest, AnOpenedCrateDoesNotReappear) {
  Play();
  const std::string list = "/crate/listSharedCrates";
  const int32_t requestCount = Server.Count(list);
  Server.DelayResponses(list, 300);
  Service->UpdateCrates({}, {});
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(list) > requestCount; }));
  bool isOpened = false, isBack = false;
  MessageRouter::AddListener<InventoryItemsMessage>([&](const auto&) {
    const bool isThere = Facade->GetItemByPlayerItemId("crate_1") != nullptr;
    isOpened |= !isThere;
    isBack |= isOpened && isThere;
  });
  Service->RequestInstantOpenCrate("crate_1", "recipe_open_wood_now", {}, {});
  WaitForResponses();
  EXPECT_TRUE(isOpened);
  EXPECT_FALSE(isBack);
}

TEST_F(InventoryFacadeTest, AnOldResponseDoesNotReturnSpentItems) {
  Play();
  const std::string list = "/playermodel/listPlayerModels";
  const int32_t requestCount = Server.Count(list);
  Server.DelayResponses(list, 300);
  Server.RunAsPlayer([](Samples::ServerCall& call) { Give(call, "gems", 7); });
  const int32_t gems = Facade->GetItemQuantity("gems");
  int32_t gemsOnceRead = 0;
  Service->UpdatePlayerModels([&] { gemsOnceRead = Facade->GetItemQuantity("gems"); });
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(list) > requestCount; }));
  Client::TResponseWrapper reply;
  auto& gold = reply.ModifiedPlayerModels->PlayerCurrencyListResponse->PlayerCurrencyList.emplace_back();
  gold = Owned()->Items.PlayerCurrencyListResponse->PlayerCurrencyList[0];
  ASSERT_EQ(gold.ItemId, "gold");
  gold.Quantity = 4000;
  Owned()->Items.PlayerCurrencyListResponse->PlayerCurrencyList[0] = gold;
  Client::TypedParsedServiceResponse<Client::TBase> urgent(Client::ThriftConvert::SerializeObject(reply));
  urgent.ServerTime = Server.Time() + 1000;
  for (const auto& [_, requests] : Client::QuibPlatformFacade::Instance().Queue()) {
    for (const auto& request : requests) urgent.ReceivedAt = std::max(urgent.ReceivedAt, request->SentAt);
  }
  Locator().Resolve<ClientServices>()->PassOnChanges(urgent);
  bool isUndone = false;
  MessageRouter::AddListener<InventoryItemsMessage>([&](const auto&) { isUndone |= Facade->Currency.Gold != 4000; });
  WaitForResponses();
  EXPECT_FALSE(isUndone);
  EXPECT_EQ(Facade->Currency.Gold, 4000);
  EXPECT_EQ(gemsOnceRead, gems + 7) << "the callback must run after the items have changed";
  EXPECT_EQ(Server.Count(list), requestCount + 2);
}

TEST_F(InventoryFacadeTest, TicketsAreSpentAtOnceAndReloadedAfterAFailure) {
  Play();
  Client::TOpenGachaRecipe record;
  record.Ingredients = {Price("ticket", 2), Price("golden_ticket", 1)};
  auto recipe = MakeItem<GIRecipeOpenGacha>(record);
  Facade->ConsumeTicket(*recipe);
  EXPECT_EQ(Facade->Token.Tickets, 1);
  EXPECT_EQ(Facade->GetItemQuantity("golden_ticket"), 0);
  Facade->UndoConsumeTicket(*recipe);
  EXPECT_TRUE(App->FramesUntil([&] { return Facade->Token.Tickets == 3 && Facade->Token.GoldenTickets == 1; }));
}

TEST_F(InventoryFacadeTest, AFailedLevelUpIsRetriedWithMoreExperience) {
  Play();
  auto levels = [&] {
    const auto mend = std::dynamic_pointer_cast<PlayerItemCharacter>(Facade->GetItem("mend"));
    return std::pair(Facade->PlayerExperience.Level, mend->Level);
  };
  auto grow = [](auto& progress, int32_t experience) {
    progress.CurrentLevelExperience = progress.CurrentLevelExperience + experience;
    progress.TotalExperience = progress.TotalExperience + experience;
  };
  auto fight = [&] {  // as if on another device
    grow(Owned()->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0], 2000);
    for (const auto owned = Owned(); auto& character : owned->Items.PlayerCharacterListResponse->PlayerCharacterList) {
      if (character.ItemId == "mend") grow(character, 60);
    }
    Service->UpdatePlayerModels({});
  };
  auto requested = [&] {
    return Server.Count("/recipe/processUpgradePlayerLevelRecipe") +
           Server.Count("/recipe/processUpgradeCharacterLevelRecipe");
  };
  const auto before = levels();
  Server.InjectFault("/recipe/", Samples::Fault::Fails, 2);
  fight();
  ASSERT_TRUE(App->FramesUntil([&] { return requested() == 2; }));
  // A failed call isn't repeated automatically, because it might fail forever.
  EXPECT_FALSE(App->FramesUntil([&] { return requested() > 2; }, 500));
  EXPECT_EQ(levels(), before);
  ASSERT_TRUE(GoHome());
  fight();
  EXPECT_TRUE(App->FramesUntil([&] { return levels().first > before.first && levels().second > before.second; }));
}

// The player has used the potions, but the server neither executes the call for the new level nor responds to it.
TEST_F(InventoryFacadeTest, ALostLevelUpIsRetriedOnceAfterAMinute) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const std::string path = "/recipe/processUpgradeCharacterLevelRecipe";
  for (const int32_t faults : {1, 1000}) {
    Play();
    const int32_t requestCount = Server.Count(path);
    const auto level = [this] {
      return std::dynamic_pointer_cast<PlayerItemCharacter>(Facade->GetItem("mend"))->Level;
    };
    const int32_t before = level();
    Server.InjectFault(path, Samples::Fault::Silence, faults);
    const auto potion = Locator().Resolve<GameItemFacade>()->GetGameItemById<GIPotion>("potion_small");
    Facade->ConsumePotions("mend", "recipe_potion", {potion, potion}, {});
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) > requestCount; }));
    WaitForResponses();
    EXPECT_EQ(level(), before);
    PlayedGame::Play(150);
    EXPECT_EQ(Server.Count(path), requestCount + 2) << "it may fail forever";
    EXPECT_EQ(level() > before, faults == 1);
  }
}

// The server has raised the level although its response was lost, and there is enough experience for another one.
TEST_F(InventoryFacadeTest, FurtherLevelsFollowAfterALostResponse) {
  Play();
  auto level = [&] { return std::dynamic_pointer_cast<PlayerItemCharacter>(Facade->GetItem("mend"))->Level; };
  const int32_t before = level();
  Server.InjectFault("/recipe/processUpgradeCharacterLevelRecipe", Samples::Fault::Broken);
  Server.InjectFault("/recipe/processUpgradePlayerLevelRecipe", Samples::Fault::Broken);
  Owned()->Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].CurrentLevelExperience = 5000;
  for (const auto owned = Owned(); auto& character : owned->Items.PlayerCharacterListResponse->PlayerCharacterList) {
    if (character.ItemId == "mend") character.CurrentLevelExperience = 400;
  }
  Service->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([&] { return level() >= before + 2; }));
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([&] { return Facade->PlayerExperience.Level == 9; }));
}

TEST_F(InventoryFacadeTest, AServerWithoutAClockIsNotAskedEndlessly) {
  Play();
  Server.SetTime(-1000);
  const int32_t requestCount = Server.Count("/playermodel/listPlayerModels");
  Service->UpdatePlayerModels({});
  App->Frames(1000);
  EXPECT_LE(Server.Count("/playermodel/listPlayerModels"), requestCount + 2);
}

TEST_F(InventoryFacadeTest, SmallClockDifferencesBetweenServersAreTolerated) {
  Server.SetClock(
      [start = Server.Time(), calls = int64_t(0)]() mutable { return ++calls, start + calls + calls % 7 * 5; });
  Play();
  for (int32_t purchase = 0; purchase < 10; ++purchase) {
    Facade->UnlockCharacter("ember");
    Service->RefreshItemByUniqueId({"gold"});
    WaitForResponses();
  }
  EXPECT_EQ(Server.Count("/playermodel/listPlayerModels"), 1);
}

TEST_F(InventoryFacadeTest, ItemsLostAtTheStartShowALoadingError) {
  LoseResponses(Server, "/playermodel/listPlayerModels");
  Start();
  GoHome(500);
  EXPECT_TRUE(App->FramesUntil([] { return Shows("LOADING_ERROR"); }, 1500));
  Server.Content().Through([](const auto& request, const auto& page) { return page(request); });
  EXPECT_TRUE(GoHome());
}

TEST_F(InventoryFacadeTest, AnOvertakenResponseUndoesNothing) {
  Play();
  for (const int64_t place : {1, 2}) {
    ReceiveOldResponse(place);
    EXPECT_EQ(Facade->Currency.Gold, 7);
    EXPECT_TRUE(App->FramesUntil([&] { return Facade->Currency.Gold == 5000; }));
  }
}

// A server may send changes along with the next response to any call.
TEST_F(InventoryFacadeTest, ChangesSentWithAnotherResponseAreApplied) {
  Play();
  WaitForResponses();
  Server.AlterResponses([isPrice = false](Client::TBase& record) mutable {
    isPrice |= dynamic_cast<Client::TPlayerEnergyPaymentCounters*>(&record) != nullptr;
    auto* envelope = dynamic_cast<Client::TResponseWrapper*>(&record);
    if (!envelope || !std::exchange(isPrice, false)) return;
    auto& gold = envelope->ModifiedPlayerModels->PlayerCurrencyListResponse->PlayerCurrencyList.emplace_back();
    gold.Id = "my_gold";
    gold.ItemId = "gold";
    gold.Quantity = 7;
  });
  Service->UpdatePaymentCounters();
  WaitForResponses();
  EXPECT_EQ(Facade->Currency.Gold, 7);
}

// One of the server's services fails. If one of the two lists loads, the other one is still missing.
TEST_F(InventoryFacadeTest, ItemsThatFailToLoadAreRequestedLessAndLessOften) {
  Play();
  Server.SetTime(Server.Time());  // constant, because an overtaken response would also reload everything
  const std::string crates = "/sharedmodel/listSharedModels", own = "/playermodel/listPlayerModels";
  for (const std::string& down : {own, crates, own}) {
    SCOPED_TRACE(down);
    Server.InjectFault(down, Samples::Fault::Refused, 1000);
    std::vector<int64_t> pauses;  // in seconds
    double lastRequest = Engine::Time::UnscaledNow();
    int32_t requestCount = Server.Count(crates);
    Locator().Resolve<ClientServices>()->ChangesLost.Raise();
    App->FramesUntil(
        [&] {
          if (std::exchange(requestCount, Server.Count(crates)) == requestCount) return false;
          const double now = Engine::Time::UnscaledNow();
          pauses.push_back(std::lround((now - std::exchange(lastRequest, now)) / 5) * 5);
          return pauses.size() == 9;
        },
        2000, 0.5f);
    EXPECT_EQ(pauses, (std::vector<int64_t>{0, 10, 10, 20, 30, 50, 80, 130, 130}));
    Server.ClearFaults();
    Locator().Resolve<ClientServices>()->ChangesLost.Raise();
    WaitForResponses();
  }
}

TEST_F(InventoryFacadeTest, AfterAnOutageAnOvertakenResponseIsSoonCorrected) {
  Play();
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Ordered);
  Server.InjectFault("/playermodel/listPlayerModels", Samples::Fault::Refused, 1000);
  Locator().Resolve<ClientServices>()->ChangesLost.Raise();
  PlayedGame::Play(125);  // the next request is more than a minute away
  Server.ClearFaults();
  Locator().Resolve<ClientServices>()->ChangesLost.Raise();
  WaitForResponses();
  ReceiveOldResponse();
  EXPECT_EQ(Facade->Currency.Gold, 7);
  PlayedGame::Play(12);
  EXPECT_EQ(Facade->Currency.Gold, 5000);
}

TEST_F(InventoryFacadeTest, OvertakingCallsReloadTheItemsOnlyOnce) {
  Play();
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Ordered);
  Server.Content().Through([this](const LoopbackServer::Request& request, const LoopbackServer::Responder& page) {
    if (request.Target == "/sharedmodel/listSharedModels") usleep(20'000);  // delays the request
    const auto world = Server.World();
    LoopbackServer::Page response = page(request);
    response.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
    return response;
  });
  const int32_t requestCount = Server.Count("/playermodel/listPlayerModels");
  ReceiveOldResponse();
  PlayedGame::Play(5);
  EXPECT_EQ(Server.Count("/playermodel/listPlayerModels"), requestCount + 1);
}

}  // namespace
}  // namespace Quib
