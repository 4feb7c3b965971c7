// Days of crates and wheels on which much goes wrong, and games that are killed while they open and spin. In the end the
// player has what the server says, and the next tap works.
#include <random>

#include "app/samples/server/Ads.h"
#include "app/samples/server/Catalogue.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Characters/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Inventory/Evening.h"
#include "tests/support/KilledGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Mishap;

template <class T>
Engine::Ref<T> Find() {
  return PlayedGame::Locator().Resolve<T>();
}
std::shared_ptr<BankDataInfo> Bank() { return Find<BankFacade>()->GetSelectedBank(); }

// ---- What he does at home

using Crate = std::shared_ptr<CrateDataInfo>;

void PutInBank(const Crate& crate) {
  const auto characters = Find<CharacterFacade>();
  Find<CrateFacade>()->SetCurrentCrate(crate);
  Bank()->AssignCrate({characters->GetCharacterByGameItemId("chief")->GetPlayerAttributes(),
                       characters->GetCharacterByGameItemId("judge")->GetPlayerAttributes()});
}
void Discard(const Crate& crate) { Find<CrateFacade>()->DiscardCrate(crate->PlayerItemId(), false); }

void WithSomeCrate(std::mt19937& random, bool isInBank, void (*act)(const Crate& crate)) {
  auto crates = Find<CrateFacade>()->GetAllCrates();
  std::erase_if(crates, [&](const Crate& crate) { return (crate->State() != ECrateState::Unassigned) != isInBank; });
  if (!crates.empty()) act(crates[random() % crates.size()]);
}
void Spin(size_t button) {
  const auto wheels = Find<GachaFacade>();
  const auto buttons = wheels->GetButtons(*wheels->CurrentGacha());
  if (!buttons[button].IsAdButton) return void(wheels->OpenGacha(buttons[button]));
  wheels->OpenAdsGacha(AdvertisementManager::GachaExtras(wheels->CurrentGacha()->Id(), buttons[button].ButtonId,
                                                         buttons[button].RecipeId),
                       buttons[button]);
}
void ClaimStars() {
  const auto stars = Find<SoloStarCrateFacade>();
  const auto known = stars->CurrentSoloStarCrateInfo();
  if (!known) return stars->GetSoloStarCrateInfo();
  if (const auto* tier = known->GetCurrentTier()) stars->ClaimSoloStarCrate(tier->TierId, {}, {});
}

constexpr std::pair<const char*, void (*)(std::mt19937&)> _deeds[] = {
    {"assigns ", [](auto& random) { WithSomeCrate(random, false, &PutInBank); }},
    {"discards ", [](auto& random) { WithSomeCrate(random, false, &Discard); }},
    {"opens ", [](auto& random) { WithSomeCrate(random, true, [](const Crate& crate) { crate->OpenCrate(false); }); }},
    {"pays ",
     [](auto& random) { WithSomeCrate(random, random() % 2, [](const Crate& crate) { crate->OpenCrate(true); }); }},
    {"spins ", [](auto& random) { Spin(random() % 3); }},
    {"claims ", [](auto&) { ClaimStars(); }}};

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  for (std::mt19937 random(std::random_device{}());; game.App->Frame())
    _deeds[random() % std::size(_deeds)].second(random);
}
[[maybe_unused]] const auto* _killed = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

struct CrateDays : EveningTest {
  std::mt19937 Random;
  std::string Story;

  int32_t Draw(size_t count) { return int32_t(Random() % count); }

  // ---- What befalls him

  std::string Path() {
    static constexpr const char* _paths[] = {"/crate/", "/recipe/", "/sharedmodel/", "/playermodel/", "/solocrate/",
                                             "/ads/",   "/"};
    return _paths[Draw(std::size(_paths))];
  }
  void TurnClock(int64_t minutes) {  // it goes on with each look, since the game tells the order of answers by it
    Server.SetClock([time = Server.Time() + minutes * 60'000]() mutable { return ++time; });
  }
  void Pass(int64_t minutes) {
    Engine::Application::SetPause(true);
    TurnClock(minutes);
    Engine::Application::SetPause(false);
  }

  void Happen() {
    using Event = std::pair<const char*, void (*)(CrateDays&)>;
    static constexpr Event _events[] = {
        {"spoils ",
         [](CrateDays& days) {
           static constexpr Mishap _quick[] = {Mishap::Refused, Mishap::Fails, Mishap::Broken, Mishap::Garbled};
           days.Server.Spoil(days.Path(), _quick[days.Draw(4)], 1 + days.Draw(3));
         }},
        {"refuses ",
         [](CrateDays& days) {
           days.Server.Refuse(days.Path(), TECustomErrorType::ERROR_RECIPE_PRODUCE_RESULTS, 1 + days.Draw(3));
         }},
        {"heals ", [](CrateDays& days) { days.Server.Heal(); }},
        {"waits ", [](CrateDays& days) { days.Pass(days.Draw(70)); }},
        {"watches ",
         [](CrateDays& days) {
           auto world = days.Server.World();
           days.Player().Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 1;
         }},
        {"resets ", [](CrateDays&) { Reset(); }},
        {"begins ", [](CrateDays& days) { days.Start(); }},
        {"plays ", [](CrateDays& days) { days.GoHome(days.Draw(300)); }}};
    if (IsHome() && Draw(4) > 0) {
      const auto& [name, act] = _deeds[Draw(std::size(_deeds))];
      Story += name;
      return act(Random);
    }
    const auto& [name, befall] = _events[Draw(std::size(_events))];
    Story += name;
    befall(*this);
  }

  // ---- What is left in the end

  void ExpectSoundCrates() {
    const auto crates = Find<CrateFacade>();
    if (const auto crate = crates->NewCrate) {
      EXPECT_EQ(crates->GetPlayerCrateByPlayerItemId(crate->PlayerItemId()), crate);
      EXPECT_EQ(crate->State(), ECrateState::Unassigned);
    }
    const auto gadgets = Locator().Resolve<ClientServices>()->Get<GadgetService>();
    const auto defended = Bank()->GetCrate();
    const bool isReady = defended && defended->TimeToOpenInSeconds() == 0;  // then they may go
    for (const char* id : {"chief", "judge"}) {
      const bool isBlocked = Player().Of<Samples::PlayerGadgets>().Blocked.contains(id);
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
    EXPECT_TRUE(App->FramesUntil([] { return Find<GachaFacade>()->HasDrop(); }));  // a video is claimed twice
  }

  void Stock(uint32_t seed) {
    Random.seed(seed);
    Restock();
    for (auto& token : Player().Of<Samples::Inventory>().Items.PlayerTokenListResponse->PlayerTokenList) {
      token.Quantity = 500;
    }
    auto& wheels = Server.World()->Of<Samples::Catalogue>().Models.GachaListResponse->GachaList;
    wheels[0].GachaWedges[1].Label = "drop_rare_storm";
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
    Server.Heal();
    ASSERT_TRUE(GoHome(8000));
    Rest();
    App->FramesUntil([&] { return Differences().empty(); }, 1500);  // gadgets are read anew every ten seconds
    ExpectTheSame("all of it");
    if (!HasFailure()) ExpectSoundCrates();
  }
  void TestBody() override {}
};

TEST(CrateDaysTest, InTheEndEachCrateIsWhereTheServerHasIt) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const char* only = getenv("LIFE");
  const uint32_t first = only ? uint32_t(std::atoi(only)) : 1, lives = getenv("LONG_RUNS") ? 100 : only ? 1 : 3;
  for (uint32_t seed = first; seed < first + lives; ++seed) {
    CrateDays life;
    life.Live(seed);
    ASSERT_FALSE(testing::Test::HasFailure()) << "life " << seed << ": " << life.Story;
  }
}

TEST(CrateDaysTest, AKilledGameLeavesNoCrateBehind) {
  const uint32_t kills = getenv("LONG_RUNS") ? 50 : 2;
  for (uint32_t kill = 0; kill < kills; ++kill) {
    CrateDays life;
    life.Stock(kill);
    const auto spins = [&] { return life.Server.Count("/recipe/processOpenMultiGachaRecipe"); };
    KilledGame::PlayAndKill(life.Folder.Path, life.Server, [&] {
      for (int i = 0; i < 20'000 && spins() == 0; ++i) usleep(1000);
      usleep(useconds_t(life.Draw(100'000)));
    });
    ASSERT_GT(spins(), 0);
    life.Start();
    ASSERT_TRUE(life.GoHome());
    life.ExpectTheSame("a new start");
    if (!testing::Test::HasFailure()) life.ExpectSoundCrates();
    ASSERT_FALSE(testing::Test::HasFailure()) << "kill " << kill;
  }
}

}  // namespace
}  // namespace Quib
