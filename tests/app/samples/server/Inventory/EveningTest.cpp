// An evening with many actions. In one out of three a call fails, breaks off or gets no response. After each action the
// game must match the server.
#include <atomic>
#include <random>

#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Inventory/Evening.h"
#include "tests/support/KilledGame.h"

namespace Quib {
namespace {

using Samples::Fault;

TEST_F(EveningTest, AStartLoadsAllItems) {
  Start();
  ASSERT_TRUE(GoHome());
  ExpectTheSame("the start");
  EXPECT_GT(OwnThings().size(), 20u);
  EXPECT_EQ(Inventory()->GetItemsByType(EPlayerItemType::Crate).size(), 3u);
  EXPECT_EQ(Inventory()->Currency.Gold, 5000);
  EXPECT_EQ(Inventory()->Token.Tickets, 3);
  EXPECT_EQ(Inventory()->PlayerExperience.Level, 7);
  EXPECT_EQ(Inventory()->PlayerExperience.TargetLevelXp, 2000);
  EXPECT_EQ(Inventory()->PlayerExperience.CampaignEnergyTotal, 72);
}

TEST_F(EveningTest, AfterEachActionTheItemsMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  ASSERT_TRUE(GoHome());
  std::mt19937 random(7);
  const int32_t actions = getenv("LONG_RUNS") ? 1000 : 30;
  int32_t done = 0;
  for (int32_t i = 0; i < actions; ++i) {
    if (i % 10 == 0) {
      Restock();
      Inventory()->UpdateSharedModels({});
      Inventory()->UpdatePlayerModels({});
      ExpectTheSame("restocking");
    }
    std::string after = "action " + std::to_string(i);
    if (random() % 3 == 0) {
      const auto fault = Fault(random() % 6);
      after += " " + Engine::EnumName(fault);
      Server.InjectFault("/recipe/", fault);
      Server.InjectFault("/team/save", fault);
    }
    done += Actions[random() % std::size(Actions)]();
    ExpectTheSame(after);
    if (HasFatalFailure()) return;
    Server.ClearFaults();
  }
  EXPECT_GT(done, actions / 2);
  EXPECT_GT(Inventory()->PlayerExperience.Level, 7);
}

// No call fails, but the responses to the player's actions overtake those to the game's own requests.
TEST_F(EveningTest, TheItemsMatchTheServerWhateverTheOrderOfResponses) {
  static std::atomic<int64_t> now = Server.Time();
  Server.SetClock([] { return ++now; });  // no two responses have the same time
  Start();
  ASSERT_TRUE(GoHome());
  Restock();
  Inventory()->UpdatePlayerModels({});
  ExpectTheSame("restocking");
  const Engine::Ref<InventoryService> service = Locator().Resolve<ClientServices>()->Get<InventoryService>();
  static constexpr void (*others[])(InventoryService&) = {
      [](auto& items) { items.UpdateCrates({}, {}); },
      [](auto& items) { items.UpdateSharedModels({}); },
      [](auto& items) { items.RefreshItemByUniqueId({"gold", "gems", "potion_small", "mend"}); },
      [](auto& items) { items.ForceRequestPlayerModels({}); },
      [](auto&) {
        const auto stores = Locator().Resolve<StoreFacade>();
        stores->TryPurchaseStoreProduct(stores->GetStoreProductById("offer_wood"), false);
      },
      [](auto&) {
        const Engine::Ref<GachaFacade> wheels = ServiceLookup();
        if (Inventory()->Token.Tickets > 0) wheels->OpenGacha(wheels->GetButtons(*wheels->CurrentGacha())[0]);
      }};
  std::mt19937 random(5);
  const int32_t rounds = getenv("LONG_RUNS") ? 300 : 15;
  for (int32_t round = 0; round < rounds; ++round) {
    for (const char* path : {"/crate/", "/sharedmodel/", "/playermodel/", "/recipe/", "/gadgets/"}) {
      Server.DelayResponses(path, int32_t(random() % 3 * 30));
    }
    for (int32_t i = 0; i < 4; ++i) {
      others[random() % std::size(others)](*service);
      Actions[random() % 6]();  // all except those with teams
      App->Frames(int32_t(random() % 10));
    }
    ExpectTheSame("round " + std::to_string(round));
    if (HasFatalFailure()) return;
  }
}

TEST_F(EveningTest, ALateResponseDoesNotRepeatALevelUp) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string potion = "/recipe/processConsumePotionRecipeWithMultiplier";
  const std::string level = "/recipe/processUpgradeCharacterLevelRecipe";
  Server.DelayResponses(potion, 500);
  ASSERT_TRUE(DrinkPotion("mend"));
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(potion) == 1; }));
  Inventory()->UpdatePlayerModels({});  // this response is the first to contain mend's experience
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(level) == 1; }));
  ExpectTheSame("the potion");
  EXPECT_EQ(Server.Count(level), 1);
}

// ---- Killed between a tap and the response

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  for (size_t i = 0;; ++i) {
    Actions[i % std::size(Actions)]();
    game.App->Frames(5);
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(EveningTest, AKilledGameLosesNothing) {
  Start();
  ASSERT_TRUE(GoHome());
  App.reset();
  const int32_t kills = getenv("LONG_RUNS") ? 100 : 5;
  for (int32_t kill = 0; kill < kills; ++kill) {
    Restock();
    const auto potions = [this] { return Server.Count("/recipe/processConsumePotionRecipeWithMultiplier"); };
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(50'000 / kills * kill),
                            [&, before = potions()] { return potions() > before; });
    Start();
    ASSERT_TRUE(GoHome());
    ExpectTheSame("kill " + std::to_string(kill));
    if (HasFatalFailure()) return;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
