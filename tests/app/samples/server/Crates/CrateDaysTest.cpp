// Random days with crates and wheels, with many errors, and games that are killed while they open or spin. At the end
// the player must have the server's items, and the next tap must work.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Catalogue.h"
#include "engine/core/Random.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Crates/CrateActions.h"
#include "tests/app/samples/server/Inventory/Evening.h"
#include "tests/support/KilledGame.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  for (std::mt19937 random(Engine::Random::Seed());; game.App->Frame())
    CrateActions[random() % std::size(CrateActions)].second(random);
}
[[maybe_unused]] const auto* _killed = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

struct CrateDays : EveningTest {
  std::mt19937 Random;
  std::string Story;

  int32_t Draw(size_t count) { return int32_t(Random() % count); }

  // ---- The actions

  std::string Path() {
    static constexpr const char* paths[] = {"/crate/", "/recipe/", "/sharedmodel/", "/playermodel/", "/solocrate/",
                                            "/ads/",   "/"};
    return paths[Draw(std::size(paths))];
  }
  void TurnClock(int64_t minutes) {  // advances with each call, because the game uses the time to order the responses
    Server.SetClock([time = Server.Time() + minutes * 60'000]() mutable { return ++time; });
  }
  void Pass(int64_t minutes) {
    Engine::Application::SetPause(true);
    TurnClock(minutes);
    Engine::Application::SetPause(false);
  }

  void Happen() {
    using Event = std::pair<const char*, void (*)(CrateDays&)>;
    static constexpr Event events[] = {
        {"injects a fault ",
         [](CrateDays& days) {
           static constexpr Fault quick[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
           days.Server.InjectFault(days.Path(), quick[days.Draw(4)], 1 + days.Draw(3));
         }},
        {"refuses ",
         [](CrateDays& days) {
           days.Server.Refuse(days.Path(), TECustomErrorType::ERROR_RECIPE_PRODUCE_RESULTS, 1 + days.Draw(3));
         }},
        {"heals ", [](CrateDays& days) { days.Server.ClearFaults(); }},
        {"waits ", [](CrateDays& days) { days.Pass(days.Draw(70)); }},
        {"watches ",
         [](CrateDays& days) {
           auto world = days.Server.World();
           days.Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 1;
         }},
        {"resets ", [](CrateDays&) { Reset(); }},
        {"begins ", [](CrateDays& days) { days.Start(); }},
        {"plays ", [](CrateDays& days) { days.GoHome(days.Draw(300)); }}};
    if (IsHome() && Draw(4) > 0) {
      const auto& [name, act] = CrateActions[Draw(std::size(CrateActions))];
      Story += name;
      return act(Random);
    }
    const auto& [name, happen] = events[Draw(std::size(events))];
    Story += name;
    happen(*this);
  }

  // ---- The final checks

  void ExpectSoundCrates() {
    const auto crates = Find<CrateFacade>();
    if (const auto crate = crates->NewCrate) {
      EXPECT_EQ(crates->GetPlayerCrateByPlayerItemId(crate->PlayerItemId()), crate);
      EXPECT_EQ(crate->State(), ECrateState::Unassigned);
    }
    const auto gadgets = Locator().Resolve<ClientServices>()->Get<GadgetService>();
    const auto defended = Bank()->GetCrate();
    const bool isReady = defended && defended->TimeToOpenInSeconds() == 0;  // then its defenders may already be free
    for (const char* id : {"chief", "judge"}) {
      const bool isBlocked = Server.Player()->Of<Samples::PlayerGadgets>().Blocked.contains(id);
      EXPECT_TRUE(isReady || App->FramesUntil([&] { return gadgets->IsBlockedToon(id) == isBlocked; }, 1500))
          << id << (isBlocked ? " has to be" : " is still") << " blocked";
    }
    if (defended) {
      EXPECT_TRUE(defended->OpenCrate(true));
      Rest();
      EXPECT_FALSE(crates->GetPlayerCrateByPlayerItemId(defended->PlayerItemId()));
    }
    EXPECT_EQ(Bank()->Status(), BankSlotStatus::Available);
    WithSomeCrate(Random, false, &PutInBank);
    Rest();
    EXPECT_EQ(Bank()->Status() == BankSlotStatus::Busy, !crates->GetAllCrates().empty());
    // The claim of a watched video may need a second attempt.
    EXPECT_TRUE(App->FramesUntil([] { return Find<GachaFacade>()->HasDrop(); }));
  }

  void Stock(uint32_t seed) {
    Random.seed(seed);
    Restock();
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& token : owned->Items.PlayerTokenListResponse->PlayerTokenList) {
      token.Quantity = 500;
    }
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.GachaListResponse->GachaList[0].GachaWedges[1].Label = "drop_rare_storm";
  }
  void Live(uint32_t seed) {
    Stock(seed);
    TurnClock(0);
    Start();
    ASSERT_TRUE(GoHome());
    for (int32_t step = 0; step < 60; ++step) {
      Happen();
      App->Frames(Draw(4) ? Draw(8) : Draw(100));
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome(8000));
    Rest();
    App->FramesUntil([&] { return Differences().empty(); }, 1500);  // outdated gadgets are reloaded every ten seconds
    ExpectTheSame("all of it");
    if (!HasFailure()) ExpectSoundCrates();
  }
  void TestBody() override {}
};

TEST(CrateDaysTest, AfterRandomDaysTheCratesMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(3, 100, [](uint32_t seed) {
    CrateDays life;
    life.Live(seed);
    ASSERT_FALSE(testing::Test::HasFailure()) << life.Story;
  });
}

TEST(CrateDaysTest, AfterAKillTheCratesMatchTheServer) {
  const uint32_t kills = getenv("LONG_RUNS") ? 50 : 2;
  for (uint32_t kill = 0; kill < kills; ++kill) {
    CrateDays life;
    life.Stock(kill);
    const auto spins = [&] { return life.Server.Count("/recipe/processOpenMultiGachaRecipe"); };
    KilledGame::PlayAndKill(life.Folder.Path, life.Server, useconds_t(life.Draw(100'000)), [&] { return spins() > 0; });
    life.Start();
    ASSERT_TRUE(life.GoHome());
    life.ExpectTheSame("a new start");
    if (!testing::Test::HasFailure()) life.ExpectSoundCrates();
    ASSERT_FALSE(testing::Test::HasFailure()) << "kill " << kill;
  }
}

}  // namespace
}  // namespace Quib
