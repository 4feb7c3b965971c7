// Days of crates and wheels on which much goes wrong. In the end the player has what the server says, and the next tap
// works.
#include <random>

#include "source/Features/Characters/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Inventory/Evening.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Mishap;

struct CrateDays : EveningTest {
  std::mt19937 Random;
  std::string Story;

  int32_t Draw(size_t count) { return int32_t(Random() % count); }
  template <class T>
  static Engine::Ref<T> Find() {
    return Locator().Resolve<T>();
  }
  static std::shared_ptr<BankDataInfo> Bank() { return Find<BankFacade>()->GetSelectedBank(); }

  // ---- What he does at home

  std::shared_ptr<CrateDataInfo> SomeCrate() {
    const auto crates = Find<CrateFacade>()->GetAllCrates();
    return crates.empty() ? nullptr : crates[size_t(Draw(crates.size()))];
  }
  static void PutInBank(const std::shared_ptr<CrateDataInfo>& crate) {
    if (crate->State() != ECrateState::Unassigned) return;
    const auto characters = Find<CharacterFacade>();
    Find<CrateFacade>()->SetCurrentCrate(crate);
    Bank()->AssignCrate({characters->GetCharacterByGameItemId("chief")->GetPlayerAttributes(),
                         characters->GetCharacterByGameItemId("judge")->GetPlayerAttributes()});
  }
  void Spin() {
    const auto wheels = Find<GachaFacade>();
    wheels->OpenGacha(wheels->GetButtons(*wheels->CurrentGacha())[size_t(Draw(2))]);
  }
  static void ClaimStars() {
    const auto stars = Find<SoloStarCrateFacade>();
    const auto known = stars->CurrentSoloStarCrateInfo();
    if (!known) return stars->GetSoloStarCrateInfo();
    if (const auto* tier = known->GetCurrentTier()) stars->ClaimSoloStarCrate(tier->TierId, {}, {});
  }

  // ---- What befalls him

  std::string Path() {
    static constexpr const char* _paths[] = {"/crate/",       "/recipe/",    "/sharedmodel/",
                                             "/playermodel/", "/solocrate/", "/"};
    return _paths[Draw(std::size(_paths))];
  }
  void Pass(int64_t minutes) {
    Engine::Application::SetPause(true);
    Server.TurnTime(minutes * 60'000);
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
        {"resets ", [](CrateDays&) { Reset(); }},
        {"begins ", [](CrateDays& days) { days.Start(); }},
        {"plays ", [](CrateDays& days) { days.GoHome(days.Draw(300)); }}};
    static constexpr Event _atHome[] = {{"assigns ",
                                         [](CrateDays& days) {
                                           if (const auto crate = days.SomeCrate()) PutInBank(crate);
                                         }},
                                        {"opens ",
                                         [](CrateDays& days) {
                                           if (const auto crate = days.SomeCrate()) crate->OpenCrate(days.Draw(2) == 0);
                                         }},
                                        {"discards ",
                                         [](CrateDays& days) {
                                           const auto crate = days.SomeCrate();
                                           if (!crate || crate->State() != ECrateState::Unassigned) return;
                                           Find<CrateFacade>()->DiscardCrate(crate->PlayerItemId(), false);
                                         }},
                                        {"spins ", [](CrateDays& days) { days.Spin(); }},
                                        {"claims ", [](CrateDays&) { ClaimStars(); }}};
    const Event& event =
        IsHome() && Draw(4) > 0 ? _atHome[Draw(std::size(_atHome))] : _events[Draw(std::size(_events))];
    Story += event.first;
    event.second(*this);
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
    if (Bank()->Status() == BankSlotStatus::Busy) {
      const std::string id = Bank()->GetCrate()->PlayerItemId();
      EXPECT_TRUE(Bank()->GetCrate()->OpenCrate(true));
      Rest();
      EXPECT_FALSE(crates->GetPlayerCrateByPlayerItemId(id));
    }
    EXPECT_EQ(Bank()->Status(), BankSlotStatus::Available);
    if (const auto crate = SomeCrate()) {
      PutInBank(crate);
      Rest();
      EXPECT_EQ(Bank()->Status(), BankSlotStatus::Busy);
    }
    EXPECT_TRUE(Find<GachaFacade>()->HasDrop());
  }

  void Live(uint32_t seed) {
    Random.seed(seed);
    Restock();
    for (auto& token : Player().Of<Samples::Inventory>().Items.PlayerTokenListResponse->PlayerTokenList) {
      token.Quantity = 500;
    }
    Start();
    ASSERT_TRUE(GoHome());
    for (int32_t step = 0; step < 60; ++step) {
      Happen();
      App->Frames(Draw(4) ? Draw(8) : Draw(100));
    }
    Server.Heal();
    ASSERT_TRUE(GoHome(8000));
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

}  // namespace
}  // namespace Quib
