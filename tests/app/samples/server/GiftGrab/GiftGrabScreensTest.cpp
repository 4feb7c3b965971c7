// The game with hidden gifts by taps: from the campaign's card to the end of a run.
#include "app/samples/server/GiftGrab.h"
#include "engine/assets/Scenes.h"
#include "engine/scene/Scene.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/GiftGrab/Popups/GiftGrabSummaryViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabCardViewModel.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Morvent::UIManager;
using Samples::Fault;

// In each stage the gifts are under the first cards, the busts under the last ones.
struct GiftGrabScreensTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + Hour)); }
  static GameState State() { return Locator().Resolve<QuibStateManager>()->CurrentState(); }
  static Engine::Vector2 PlaceOf(int32_t card) { return {322 + 212 * float(card), 340}; }

  bool Comes(const std::string& button, int32_t frames = 1500) {
    const bool isThere = App->FramesUntil([&] { return CanTap(button); }, frames);
    EXPECT_TRUE(isThere) << button << ": " << Texts();
    return isThere;
  }
  void OpenCampaign() {
    UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::DailyGoals);
    if (Comes("CHALLENGES")) Tap("CHALLENGES");
    Comes("GIFT GRAB");
    Wait(1);
  }
  void Enter() {
    OpenCampaign();
    Tap("GIFT GRAB");
    Wait();
    Tap("Play");
    Comes("Autoplay");
  }
  void Pick(int32_t card) {
    ASSERT_TRUE(App->FramesUntil([&] { return CanPick(); })) << Texts();
    Wait(0.2f);
    TapAt(PlaceOf(card));
    EXPECT_FALSE(CanPick()) << Texts();
  }
  static bool CanPick() {
    const auto cards = Engine::Scenes::FindAll<GiftGrabCardViewModel>();
    return !Shows("GIFT_GRAB_HIT_BLOCKER") &&
           std::ranges::any_of(cards, [](const auto* card) { return card->CardInputEnabled.Value(); });
  }
  void Win(int32_t stages) {
    for (int32_t i = 0; i < stages && !HasFailure(); ++i) Pick(0);
  }
  // The end of a run: the player must have everything that the server has given.
  void TakeLoot() {
    ASSERT_TRUE(Comes("Home"));
    Wait(1);  // the gifts appear one by one
    WaitForResponses();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  }
  int32_t Has(const char* item) { return OwnAmounts(Server).at(item); }
};

TEST_F(GiftGrabScreensTest, AWholeRunCanBePlayedFromTheCampaign) {
  const int32_t gold = Has("gold");
  Enter();
  Pick(0);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GIFT_GRAB_PRIZE"); }));
  EXPECT_EQ(Has("gold"), gold);
  Win(1);
  EXPECT_TRUE(Comes("Take it and go"));
  Win(3);
  TakeLoot();
  EXPECT_TRUE(CanRead("All yours!") && CanRead("+750") && CanRead("+10") && CanTap("Again")) << Texts();
  EXPECT_EQ(Has("gold"), gold + 750);
  Tap("Home");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome() && State() == GameState::Home; }));
}

TEST_F(GiftGrabScreensTest, AfterABustThePlayerPaysOrTheRunEnds) {
  const int32_t gems = Has("gems"), iron = Has("iron");
  Enter();
  Win(1);
  Pick(3);
  ASSERT_TRUE(Comes("Keep going"));
  Wait(1);
  EXPECT_TRUE(CanRead("Bang!") && CanRead("20")) << Texts();
  Tap("Keep going");
  Wait();
  Tap("Cancel");
  Wait();
  Tap("Keep going");
  Wait();
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
  EXPECT_EQ(Has("gems"), gems - 20);
  Wait();
  TapAt(PlaceOf(3));  // this card is already open
  Wait();
  EXPECT_TRUE(CanPick());
  Pick(0);
  Pick(3);
  ASSERT_TRUE(Comes("Give up"));
  Wait(1);
  Tap("Give up");
  Wait();
  EXPECT_TRUE(CanRead("You'll lose all gifts from this run. Stages to the next jackpot: 2")) << Texts();
  Tap("Stay");
  Wait();
  PressBackKey();
  Wait();
  Tap("Give up");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome() && State() == GameState::Home; })) << Texts();
  EXPECT_EQ(Has("iron"), iron);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(GiftGrabScreensTest, ALostResponseAfterPayingForABustShowsAMessage) {
  const int32_t gems = Has("gems");
  Enter();
  Win(1);
  Pick(3);
  ASSERT_TRUE(Comes("Keep going"));
  Wait(1);
  Tap("Keep going");
  Wait();
  Server.InjectFault("/giftGrab/recover", Fault::Broken);
  Tap("Yes");
  const auto isReported = [] { return CanRead("The connection dropped. Check what you have before you try again."); };
  ASSERT_TRUE(App->FramesUntil([&] { return State() == GameState::Home && isReported(); })) << Texts();
  Wait(3);
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
  EXPECT_EQ(Has("gems"), gems - 20);
}

TEST_F(GiftGrabScreensTest, StoppingInTimeKeepsTheGiftsAndAllowsAnotherRun) {
  const int32_t gems = Has("gems"), gold = Has("gold");
  Enter();
  Win(1);
  ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
  Tap("Take it and go");
  Wait();
  EXPECT_TRUE(CanRead("You'll keep all your gifts. Stages to the next jackpot: 1")) << Texts();
  Tap("Stay");
  Wait();
  PressBackKey();
  Wait();
  Tap("Leave");
  TakeLoot();
  EXPECT_EQ(Has("gold"), gold + 750);
  Tap("Again");
  Wait();
  Tap("Not now");
  Wait();
  EXPECT_TRUE(CanRead("+750")) << Texts();
  Tap("Again");
  Wait();
  Tap("Play");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Stage 1") && CanPick(); })) << Texts();
  EXPECT_EQ(Has("gems"), gems - 5);
  Win(5);
  TakeLoot();
  Tap("Again");
  Wait();
  Tap("Play");
  Win(1);
  Pick(3);
  ASSERT_TRUE(Comes("Give up"));
  Tap("Give up");
  Wait();
  Tap("Give up");
  ASSERT_TRUE(App->FramesUntil([] { return State() == GameState::Home; }));
  ASSERT_TRUE(GoHome());  // a new hero may be waiting there
  OpenCampaign();
  Tap("GIFT GRAB");
  Wait();
  EXPECT_TRUE(CanRead("That's all for today")) << Texts();
}

// Ends the game in each state of a run. The next start must return to that state.
TEST_F(GiftGrabScreensTest, ARestartReturnsToTheSameStateOfTheRun) {
  Enter();
  Win(2);
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Stage 3") && CanPick(); }));
  const auto comeBack = [this] {
    ASSERT_TRUE(Begin(Midnight + 2 * Hour));
    OpenCampaign();
    Tap("GIFT GRAB");
    Wait();
    Tap("Play");
  };
  comeBack();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Stage 3") && CanPick(); })) << Texts();
  EXPECT_TRUE(CanRead("750")) << Texts();
  Pick(3);
  ASSERT_TRUE(Comes("Keep going"));
  comeBack();
  ASSERT_TRUE(Comes("Keep going"));
  Wait(1);
  Tap("Keep going");
  Wait();
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
  comeBack();
  ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
  Wait();
  TapAt(PlaceOf(3));
  Wait();
  EXPECT_TRUE(CanPick());  // this card is already open
  Win(3);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GIFT_GRAB_PRIZE"); }));
  comeBack();
  TakeLoot();
}

TEST_F(GiftGrabScreensTest, AutoplayRunsTwiceAsFastUntilTheEnd) {
  Enter();
  ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
  Tap("Switch");
  EXPECT_TRUE(App->FramesUntil([] { return Engine::Time::Scale() == 2; }));
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Give up") || CanTap("Home"); })) << Texts();
  EXPECT_EQ(Engine::Time::Scale(), 1);
}

// The server refuses a card, because its run is in another state than the game's. Or it refuses to begin a run.
TEST_F(GiftGrabScreensTest, TheGameFollowsTheServersStateOfTheRun) {
  using enum TECustomErrorType;
  for (const TECustomErrorType code : {ERROR_GIFT_GRAB_BUSTED, ERROR_GIFT_GRAB_WAITING_HIT}) {
    Enter();
    ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
    Server.Refuse("/giftGrab/hit", code);
    Pick(0);
    EXPECT_TRUE(App->FramesUntil([&] {
      if (CanTap("OK")) Touch("OK");
      return CanPick();
    })) << Texts();
    ASSERT_TRUE(Begin(Server.Time()));
  }
  Server.Refuse("/giftGrab/enter", ERROR_GIFT_GRAB_PERSISTENCE);
  OpenCampaign();
  Tap("GIFT GRAB");
  Wait();
  Tap("Play");
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(State(), GameState::Home);
}

TEST_F(GiftGrabScreensTest, WithoutGemsThePlayerIsLedToThemAndReturns) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 90); });
  ASSERT_TRUE(Begin(Midnight + Hour));
  Enter();
  Win(1);
  Pick(3);
  ASSERT_TRUE(Comes("Keep going"));
  for (const char* route : {"Keep going", "Purse"}) {
    Wait(1);
    Tap(route);
    Wait(1);
    EXPECT_TRUE(CanRead("Where to find: Gems")) << Texts();
    PressBackKey();
    Wait(1);
    EXPECT_TRUE(CanTap("Give up")) << Texts();
  }
}

TEST_F(GiftGrabScreensTest, TheSummaryListsTheMostValuableGiftsFirst) {
  auto& summary = Engine::SceneObject::Create("summary").Add<GiftGrabSummaryViewModel>();
  GIItemDropEntity::List gifts;
  for (const auto& [item, amount] :
       {std::pair("potion_small", 9), {"wood", 2}, {"gold", 1}, {"iron", 3}, {"piece_storm", 1}}) {
    gifts.push_back(std::make_shared<GIItemDropEntity>(item, amount));
  }
  summary.SetData(gifts);
  std::string order;
  const Engine::Any& shown = summary.GiftGrabDrops->Elements;
  for (size_t i = 0; i < shown.Count(); ++i) order += shown[i].Get<GiftGrabDrop>().DropItem->ItemId + " ";
  EXPECT_EQ(order, "piece_storm gold iron wood potion_small ");
}

static size_t CountOf(const Engine::SceneObject& object) {
  size_t count = 1;
  for (const Engine::SceneObject* child : object.Children()) count += CountOf(*child);
  return count;
}

TEST_F(GiftGrabScreensTest, ARunLeavesNothingInMemory) {
  Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->MaxPlaysPerPeriod = 99;
  ASSERT_TRUE(Begin(Midnight + 2 * Hour));
  const auto countAll = [] {
    size_t count = 0;
    for (const Engine::Scene* scene : Engine::World::Scenes()) {
      for (const Engine::SceneObject* root : scene->Roots()) count += CountOf(*root);
    }
    return count;
  };
  Enter();
  size_t first = 0;
  for (int32_t run = 0; run < 10 && !HasFailure(); ++run) {
    Win(1);
    ASSERT_TRUE(Comes("Take it and go"));
    ASSERT_TRUE(App->FramesUntil([] { return CanPick(); }));
    Tap("Take it and go");
    Wait();
    Tap("Leave");
    ASSERT_TRUE(Comes("Again"));
    Wait(1);
    if (run == 0) first = countAll();
    if (run == 9) EXPECT_EQ(countAll(), first);
    if (run % 2 == 0) {
      Tap("Again");
      Wait();
    } else {
      Tap("Home");
      ASSERT_TRUE(App->FramesUntil([] { return IsHome() && State() == GameState::Home; }));
      OpenCampaign();
      Tap("GIFT GRAB");
      Wait();
      Tap("Play");
      Wait();
    }
    Tap("Play");
  }
}

TEST_F(GiftGrabScreensTest, TheFirstLoginOfTheDayShowsTheInvitation) {
  for (const char* route : {"Close", "Play"}) {
    Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->ShowFirstLoginPopup = false;
    ASSERT_TRUE(Begin(Server.Time() + Day));
    Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->ShowFirstLoginPopup = true;
    Play(10 * 60);  // until the rules are requested again
    ASSERT_TRUE(Comes("Play"));
    EXPECT_TRUE(CanSee("GIFT_GRAB_LOGIN_POPUP"));
    Tap(route);
    Wait();
    EXPECT_FALSE(Shows("GIFT_GRAB_LOGIN_POPUP"));
  }
  EXPECT_TRUE(Comes("Autoplay"));
}

// A newer server gives an item that this game's catalogue doesn't contain.
TEST_F(GiftGrabScreensTest, AnUnknownGiftIsShownAsAParcel) {
  for (const char* stage : {"stage_1", "stage_3"}) {  // the third is a jackpot, whose gifts are wrapped
    auto& stages = Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->Stages;
    std::ranges::find(stages, stage, &Client::TGiftGrabStage::Identifier)->CardReferences[0] = "made tomorrow";
  }
  ASSERT_TRUE(Begin(Midnight + 2 * Hour));
  const auto parcels = [] {
    const auto isParcel = [](const Engine::Image* image) {
      return image->Owner().Name == "Parcel" && image->Owner().IsActiveInScene();
    };
    return std::ranges::count_if(Engine::Scenes::FindAll<Engine::Image>(), isParcel);
  };
  std::string seen;
  Enter();
  for (int32_t stage = 1; stage <= 3; ++stage) {
    Pick(0);
    ASSERT_TRUE(App->FramesUntil([] { return Shows("GIFT_GRAB_PRIZE"); }));
    Wait(0.4f);
    seen += std::to_string(parcels()) + " ";
  }
  EXPECT_EQ(seen, "2 1 3 ") << "on the card and above it; a won one is also in the list of gifts";
}

// A link or a developers' button may open this screen directly, but its table is in another scene.
TEST_F(GiftGrabScreensTest, OpeningTheTableWithoutItsSceneShowsTheInvitation) {
  UIManager::Instance().ChangeState("GIFT_GRAB");
  ASSERT_TRUE(Comes("Play"));
  Wait(1);
  Tap("Close");
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
  OpenCampaign();
  Tap("About");
  Wait();
  EXPECT_TRUE(CanSee("GIFT_GRAB_INFO_POPUP"));
}

// Whatever the player taps, and whatever happens to the responses: there must soon be something to tap again, time must
// run at normal speed at home, and the player must have what the server has given.
TEST_F(GiftGrabScreensTest, RandomTapsNeverStopTheGame) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const std::vector<std::string> buttons{
      "GIFT GRAB", "Play",  "Take it and go", "Leave", "Stay", "Switch", "Give up", "Keep going", "Yes",
      "Cancel",    "Again", "Home",           "Close", "OK",   "Retry",  "About",   "Not now",    "HitBlocker"};
  const std::vector<std::string> wayToTable{"Retry", "OK", "Play", "GIFT GRAB", "CHALLENGES"};
  ForEachLife(2, 300, [&](uint32_t seed) {
    std::mt19937 random(seed);
    Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->MaxPlaysPerPeriod = 99;
    ASSERT_TRUE(Begin(Server.Time() + Day));
    std::string story;
    for (int32_t tap = 0; tap < 160; ++tap) {
      if (random() % 40 == 0) Server.InjectFault("/giftGrab/", Fault(random() % 6), 1 + int32_t(random() % 2));
      if (random() % 60 == 0) {
        story += ", killed";
        Server.ClearFaults();
        ASSERT_TRUE(Begin(Server.Time())) << story;
      }
      if (IsHome()) {
        EXPECT_EQ(Engine::Time::Scale(), 1) << story;
        for (const char* popup : {"GIFT_GRAB_BUST", "GIFT_GRAB_SUMMARY", "GIFT_GRAB_PRIZE", "GIFT_GRAB_HIT_BLOCKER"}) {
          EXPECT_FALSE(Shows(popup)) << story;
        }
        UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::DailyGoals);
      }
      const auto route = std::ranges::find_if(wayToTable, &CanTap);
      if (State() != GameState::GiftGrab && route != wayToTable.end() && random() % 8 > 0) {
        Tap(*route);
      } else {
        if (CanPick()) TapAt(PlaceOf(int32_t(random() % 4)));
        std::vector<std::string> seen;
        std::ranges::copy_if(buttons, std::back_inserter(seen), &CanTap);
        story += TapAnything(random, seen.empty() ? buttons : seen);
      }
      Play(0.4);
    }
    Server.ClearFaults();
    EXPECT_TRUE(App->FramesUntil(
        [] {
          const std::vector<const char*> routes{"Give up", "Home",   "Stay",    "Close", "OK",
                                                "Retry",   "Cancel", "Not now", "Back",  "Switch"};
          return IsHome() || CanPick() || std::ranges::any_of(routes, [](const char* route) { return CanTap(route); });
        },
        500))
        << story << " | " << Texts();
    WaitForResponses();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
  });
  EXPECT_GT(Server.Count("/giftGrab/hit"), 1);
}

}  // namespace
}  // namespace Quib
