// The screen of the wheels by taps. Each prize is shown once or skipped, the wheel stops at a single prize, and
// whatever fails, the player can continue.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "engine/audio/Audio.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/Prizes/GachaPrizeItemGenericListViewModel.h"
#include "source/Features/Gacha/Wheel/RouletteViewModel.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Samples::Fault;

struct WheelScreenTest : ClockedGame {
  Engine::Ref<GachaFacade> Wheels;
  std::vector<uint32_t> Shown;  // the prizes shown so far
  static constexpr const char* Path = "/recipe/processOpenMultiGachaRecipe";

  void SetUp() override {
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& token : owned->Items.PlayerTokenListResponse->PlayerTokenList)
      token.Quantity = 500;
    Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 3;  // watched but not claimed yet
    ASSERT_TRUE(Begin(Midnight + Hour));
    Wheels = ServiceLookup();
    MessageRouter::AddListener<OnGachaDropSpinEnd>(
        [this](const OnGachaDropSpinEnd& prize) { Shown.push_back(prize.GachaDrop->UniqueDropMessageId); });
    Enter();
    ASSERT_TRUE(UntilReady()) << Texts();
  }
  static void Enter() {
    Town::GoTo("Wheel");
    Tap("WHEEL");
    Wait(1);
  }
  void TestBody() override {}

  // True if the player can spin: the wheel is visible and not turning.
  static bool IsReady() { return CanSee("GACHA") && CanTap("Spin x1") && !The<GachaFacade>()->GachaLocked(); }
  bool UntilReady(double seconds = 10) {
    const double end = Engine::Time::Now() + seconds;
    return App->FramesUntil([end] { return IsReady() || Engine::Time::Now() > end; }) && IsReady();
  }
  static int32_t StandsAt() {  // the wedge at the top
    for (auto* wheel : Engine::Scenes::FindAll<RouletteViewModel>()) {
      const auto disc = wheel->Owner().Child("Stand/Spinner/Disc");
      const int32_t count = int32_t(wheel->Wedges.Value().size());
      return (int32_t(std::lround((360 - disc->LocalAngles().Z) * float(count) / 360)) + count) % count;
    }
    return -1;
  }
  int32_t LastPrize() const { return Wheels->LatestGachaResult()->GachaDrops.back()->Index; }
};

TEST_F(ClockedGame, WithoutAWheelThePageSaysSo) {
  Server.Player()
      .Of<Samples::Inventory>()
      ->Items.PlayerGachaPrioritizationListResponse->PlayerGachaPrioritizationList.clear();
  ASSERT_TRUE(Begin(Midnight + Hour));
  WheelScreenTest::Enter();
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("GACHA"); })) << Texts();
  EXPECT_TRUE(CanRead("This wheel isn't available. Try again, or choose another one.")) << Texts();
}

TEST_F(WheelScreenTest, ASpinStopsAtItsPrizeAndShowsIt) {
  for (int32_t spin = 0; spin < 3; ++spin) {
    Tap("Spin x1");
    EXPECT_FALSE(CanTap("Spin x1"));
    PressBackKey();
    ASSERT_TRUE(App->FramesUntil([&] { return int32_t(Shown.size()) == spin + 1; }, 500));
    EXPECT_EQ(StandsAt(), spin);
    EXPECT_EQ(LastPrize(), spin);
    ASSERT_TRUE(UntilReady()) << Texts();
  }
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil(&IsHome));
}

TEST_F(WheelScreenTest, TheWheelTicksWhileItTurns) {
  Server.DelayResponses(Path, 300);
  Tap("Spin x1");
  App->Frames(60);
  EXPECT_TRUE(std::ranges::any_of(Engine::AudioSource::All(), [](const Engine::AudioSource* source) {
    return source->IsPlaying() && source->Clip->Name == "starting";
  }));
}

TEST_F(WheelScreenTest, SkippingAllSpinsSilencesTheWheel) {
  const auto ticks = [] {
    return std::ranges::any_of(Engine::AudioSource::All(), [](const Engine::AudioSource* source) {
      return source->IsPlaying() && source->Clip->Name == "stopping_late";
    });
  };
  Tap("Spin x10");
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil(ticks, 1500)) << Texts();
  Tap("Skip all");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("GACHA_DROP_SUMMARY"); }, 100)) << Texts();
  EXPECT_FALSE(ticks());
}

TEST_F(WheelScreenTest, TenSpinsAreConfirmedShownOneByOneAndListed) {
  EXPECT_TRUE(CanRead("9")) << Texts();  // the price
  Tap("Spin x10");
  ASSERT_TRUE(CanRead("It'll spin 10 times.")) << Texts();
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }, 500)) << Texts();
  for (int32_t taps = 0; taps < 12 && CanTap("Skip"); ++taps) {
    Tap("Skip");
    Wait(0.1f);
  }
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("GACHA_DROP_SUMMARY"); }, 1500)) << Texts();
  EXPECT_EQ(std::set<uint32_t>(Shown.begin(), Shown.end()).size(), 10u);
  EXPECT_EQ(Shown.size(), 10u);
  Wait(1);
  Tap("Continue");
  ASSERT_TRUE(UntilReady());
  EXPECT_EQ(StandsAt(), 0);

  Tap("Spin x10");
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip all"); }, 500));
  Tap("Skip all");
  const int32_t last = LastPrize();  // read before the summary, which sorts the prizes differently
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("GACHA_DROP_SUMMARY"); }, 100)) << Texts();
  EXPECT_EQ(StandsAt(), last);
  EXPECT_EQ(Shown.size(), 11u);
}

TEST_F(WheelScreenTest, AWheelMayHaveAnyNumberOfWedges) {
  for (const auto& [name, wedges] : {std::pair("Heroes", 12), {"The south", 3}, {"North", 10}}) {
    if (wedges == 3) Server.SetTime(Midnight + Hour + Minute);  // at this time the wheel of the south is open
    Tap(name);
    ASSERT_TRUE(UntilReady()) << name;
    Wait(1);
    for (int32_t spin = 0; spin < 2; ++spin) {
      Tap("Spin x1");
      const size_t shown = Shown.size();
      ASSERT_TRUE(App->FramesUntil([&] { return Shown.size() > shown; }, 500)) << name;
      EXPECT_EQ(StandsAt(), LastPrize()) << name;
      ASSERT_TRUE(UntilReady()) << name;
    }
  }
}

// Only the server knows which wheel is available now. Until it responds, the previous wheel is shown with its price.
TEST_F(WheelScreenTest, ANewWheelCanBeSpunOnlyOnceItIsShown) {
  Tap("Heroes");
  ASSERT_TRUE(UntilReady());
  Sleep(Hour);
  Wait(1);
  Server.DelayResponses("/playermodel/", 500);
  Tap("The south");
  ASSERT_TRUE(CanTap("Spin x1"));
  Tap("Spin x1");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("Wheel of seasons"); }) && UntilReady()) << Texts();
  EXPECT_EQ(Server.Count(Path), 0);
  Tap("Spin x1");
  EXPECT_TRUE(App->FramesUntil([&] { return !Shown.empty(); }, 500)) << Texts();
}

TEST_F(WheelScreenTest, PopupsListPossibleAndPastPrizes) {
  UIManager::Instance().ChangeState("GACHA_INFO");
  Wait(1);
  for (const char* text : {"NORTHERN WHEEL", "On the wheel now", "Wood", "Iron", "x3"})
    EXPECT_TRUE(CanRead(text)) << text << ": " << Texts();
  Tap("Close");
  Tap("The south");
  ASSERT_TRUE(UntilReady());
  UIManager::Instance().ChangeState("GACHA_INFO");
  Wait(1);
  EXPECT_TRUE(CanRead("Southern atom") && CanRead("Iron"))
      << Texts();  // prizes of this turn and of the wheel's next one
  PressBackKey();
  ASSERT_TRUE(UntilReady());

  Tap("North");
  ASSERT_TRUE(UntilReady());
  Tap("Spin x1");
  ASSERT_TRUE(App->FramesUntil([&] { return !Shown.empty(); }, 500));
  UIManager::Instance().ChangeState("PRIZE_MATERIAL");
  Wait(1);
  EXPECT_TRUE(CanRead("You won")) << Texts();
  EXPECT_TRUE(App->FramesUntil([] { return !CanSee("PRIZE_MATERIAL"); }, 200));
}

TEST_F(WheelScreenTest, AWatchedVideoPaysForASpin) {
  Tap("Free!");
  ASSERT_TRUE(App->FramesUntil([&] { return !Shown.empty(); }, 500)) << Texts();
  ASSERT_TRUE(UntilReady());
  EXPECT_EQ(OwnAmounts(Server)["ticket"], 500);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(WheelScreenTest, RewardsFromElsewhereFlyToTheTopBar) {
  std::vector<int32_t> come;
  MessageRouter::AddListener<HUDInfoConfirmationMessage>(
      [&](const HUDInfoConfirmationMessage& message) { come.push_back(message.Amount); });
  const auto give = [](const char* item, int32_t amount, bool isBought = false) {
    const auto reward = std::make_shared<GIItemDropEntity>(item, amount);
    reward->FromStore = isBought;
    MessageRouter::RaiseMessage(UIPrizeRewardsDropMessage{reward});
  };
  give("gems", 7, true);
  for (int32_t i = 1; i <= 12; ++i) {
    give("ticket", i);
    Wait(i % 4 == 0 ? 2 : 0.1f);
  }
  Wait(1);
  EXPECT_EQ(come, (std::vector<int32_t>{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}));
  give("gold", 5);
  Wait(0.2f);
  PressBackKey();  // the gold counts even if the animation isn't seen
  EXPECT_TRUE(App->FramesUntil(&IsHome));
  EXPECT_EQ(come.back(), 5);
  EXPECT_EQ(Engine::Scenes::FindAll<GachaPrizeItemGenericListViewModel>(true).size(), 20u);
}

TEST_F(WheelScreenTest, AWheelsBannerOpensItsOffer) {
  EXPECT_FALSE(CanRead("Get Storm now!"));
  Tap("Heroes");
  ASSERT_TRUE(UntilReady());
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Get Storm now!"); }, 200)) << Texts();
  Wait(1);
  Tap("Get Storm now!");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("SHOP_GENERIC"); }, 500)) << Texts();
}

TEST_F(WheelScreenTest, ManyVisitsLeaveNothingBehind) {
  const auto count = [] { return Engine::Scenes::FindAll<Engine::Component>(true).size(); };
  size_t third = 0;
  for (int32_t visit = 1; visit <= 10; ++visit) {
    for (const char* wheel : {"Heroes", "The south", "North"}) {
      Tap(wheel);
      Wait(0.2f * float(visit));
    }
    ASSERT_TRUE(UntilReady());
    Tap("Back");
    ASSERT_TRUE(App->FramesUntil(&IsHome));
    if (visit == 3) third = count();
    if (visit < 10) Enter();
  }
  EXPECT_LE(count(), third + 20);  // popups at home appear and disappear
}

TEST_F(WheelScreenTest, GoingHomeBetweenTwoPrizesLeavesNothingOpen) {
  Tap("Spin x10");
  Tap("Yes");
  const auto turnsForTheNext = [frames = 0]() mutable {
    frames = Shows("GACHA_DROPS_ANIMATIONS") && CanTap("Home") ? frames + 1 : 0;
    return frames > 10;
  };
  ASSERT_TRUE(App->FramesUntil(turnsForTheNext, 1000));
  Tap("Home");
  ASSERT_TRUE(GoHome());
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("QUIT_GAME"); }, 100)) << Texts();
}

TEST_F(WheelScreenTest, AFailedSpinIsExplainedAndCanBeRepeated) {
  Server.Refuse(Path, Client::TECustomErrorType::ERROR_RECIPE_PRODUCE_RESULTS);
  Tap("Spin x1");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 500)) << Texts();
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome() || IsReady(); }, 1000)) << Texts();
  EXPECT_TRUE(Shown.empty());
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

struct ManyButtonsTest : WheelScreenTest {
  void SetUp() override {
    const std::pair<int8_t, int8_t> more[] = {{3, 25}, {4, 50}};
    for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
         auto& wheel : catalogue->Models.GachaListResponse->GachaList) {
      if (wheel.Id != "gacha_north") continue;
      for (const auto& [index, spins] : more) {
        auto& button = wheel.Buttons.emplace_back(wheel.Buttons[1]);
        button.ButtonIndex = index;
        button.AmountOfSpins = spins;
      }
    }
    WheelScreenTest::SetUp();
  }
};
TEST_F(ManyButtonsTest, AllButtonsCanBeTappedEvenOnTheInfoPage) {
  for (const char* page : {"GACHA", "GENERIC_INFO_POPUP_GACHA_WHEEL"}) {
    Wait(1);
    ASSERT_TRUE(CanSee(page)) << Texts();
    for (const char* spins : {"Spin x1", "Spin x10", "Spin x25", "Spin x50"})
      EXPECT_TRUE(CanTap(spins)) << page << spins;
    Tap("Info");
  }
}

struct NewcomersWheelTest : WheelScreenTest {
  void SetUp() override {
    Server.World()->Of<Samples::LockedFeatures>().insert("gadgets");
    WheelScreenTest::SetUp();
  }
};
TEST_F(NewcomersWheelTest, TheWheelShowsGadgetsBeforeTheirFeatureIsUnlocked) {
  for (int32_t spin = 0; spin < 5; ++spin) {  // the fifth wedge has gadgets
    ASSERT_TRUE(UntilReady());
    Tap("Spin x1");
    ASSERT_TRUE(App->FramesUntil([&] { return int32_t(Shown.size()) > spin; }, 500));
  }
  Wait(1);
  EXPECT_TRUE(CanRead("+3") && CanRead("Gadgets") && !CanRead("You own 0")) << Texts();
  EXPECT_TRUE(UntilReady());
}

struct LostWheelTest : ClockedGame {};
TEST_F(LostWheelTest, AMissingWheelDoesNotBlockThePlayer) {
  for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
       auto& asset : catalogue->Models.AssetListResponse->AssetList) {
    if (asset.Id == "asset_wheel") asset.EnginePath = "Assets/UI/Wheels/lost.template";
  }
  ASSERT_TRUE(Begin(Midnight + Hour));
  WheelScreenTest::Enter();
  for (const char* wheel : {"Heroes", "North", "North"}) {
    const auto isExplained = [] { return CanRead("This wheel isn't available. Try again, or choose another one."); };
    ASSERT_TRUE(App->FramesUntil(isExplained, 500)) << Texts();
    EXPECT_FALSE(CanTap("Spin x1"));
    Tap(wheel);
    Wait(1);
  }
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil(&IsHome, 200));
}

// ---- Random taps

TEST(WheelEveningTest, AfterRandomTapsThePlayerCanSpinOrLeave) {
  ForEachLife(2, 300, [](uint32_t seed) {
    WheelScreenTest life;
    life.SetUp();
    if (testing::Test::HasFatalFailure()) return;
    std::mt19937 random(seed);
    std::string story;
    for (int32_t step = 0; step < 25; ++step) {
      story += TapAnything(random, {"Spin x1", "Spin x10", "Yes", "Skip", "Skip all", "North", "Heroes", "The south",
                                    "Continue", "Free!", "WHEEL", "Info"});
      if (random() % 12 == 0) {
        story += ", fault";
        life.Server.InjectFault(WheelScreenTest::Path, random() % 2 ? Fault::Refused : Fault::Garbled);
      }
      if (random() % 15 == 0) {
        story += ", an hour";
        life.Server.AdvanceTime(ClockedGame::Hour);
      }
      life.App->Frames(int32_t(random() % 4 ? random() % 20 : random() % 200));
    }
    life.Server.ClearFaults();
    const double end = Engine::Time::Now() + 12;
    const bool isFree = life.App->FramesUntil([&, frame = 0]() mutable {
      for (const char* button : {"Skip all", "Continue", "OK", "Retry", "No", "Close"}) {
        if (++frame % 5 == 0 && Hands::CanTap(button)) Hands::Touch(button);
      }
      return WheelScreenTest::IsReady() || PlayedGame::IsHome() || Engine::Time::Now() > end;
    });
    EXPECT_TRUE(isFree && Engine::Time::Now() <= end) << story << "\n" << Hands::Texts();
    std::set<uint32_t> shown(life.Shown.begin(), life.Shown.end());
    EXPECT_EQ(shown.size(), life.Shown.size()) << story;
    life.App->FramesUntil([&] { return OwnAmounts(life.Server) == ServersAmounts(life.Server); }, 1500);
    EXPECT_EQ(OwnAmounts(life.Server), ServersAmounts(life.Server)) << story;
  });
}

}  // namespace
}  // namespace Quib
