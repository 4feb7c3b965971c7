// Climbing a tower by taps. The screen must match the server.
#include <random>

#include "app/samples/server/Towers.h"
#include "engine/assets/Scenes.h"
#include "engine/audio/Audio.h"
#include "engine/render/Material.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/Screen/BottomEnduranceTowerStageViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerBackgroundViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerFloorButtonViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerStageViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerStashViewModel.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct TowerScreensTest : PlayedModes {
  void SetUp() override {
    PlayedModes::SetUp();
    EngineRequestExecutor::TransferTimeoutSeconds = 60;  // on a busy machine a response may take more than a second
    ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  }
  static Engine::Ref<EnduranceTowerFacade> Towers() { return Locator().Resolve<EnduranceTowerFacade>(); }
  static constexpr const char* Lighthouse = "climb_1";
  static constexpr const char* Belfry = "climb_2";

  // Opens this tower as a tap on its card does.
  void Enter(const std::string& eventId) {
    Towers()->SelectEnduranceTower(Towers()->GetEnduranceTowerEvent(eventId));
    App->FramesUntil([] { return Seen().find(':') != std::string::npos; }, 200);
    Wait(1.5);
  }
  bool Until(const std::string& target) {  // until this can be tapped and has stopped moving
    const bool isThere = App->FramesUntil([&target] { return CanTap(target); });
    Wait(1);
    return isThere;
  }

  // ---- The checks: the player's floor, its stages and the stash

  static std::string Seen() {
    std::string seen;
    for (const auto* floor : Engine::Scenes::FindAll<EnduranceTowerFloorButtonViewModel>()) {
      if (floor->IsShown() && floor->IsCurrentFloor) seen += floor->FloorNumber.Value() + ": ";
    }
    std::map<std::string, std::string> stages;
    for (const auto* card : Engine::Scenes::FindAll<EnduranceTowerStageViewModel>()) {
      if (card->IsShown()) stages[card->Stage()->Id] = card->Enabled ? "open" : card->HasWon ? "won" : "locked";
    }
    for (const auto& [id, status] : stages) seen += id + " " + status + ", ";
    for (const auto* stash : Engine::Scenes::FindAll<EnduranceTowerStashViewModel>()) {
      if (!stash->IsShown()) continue;
      seen += stash->CurrentStashState == EnduranceTowerStashViewModel::EStashState::Closed ? "closed" : "ready";
      for (const auto& drop : stash->StashRewards.Value()) {
        if (drop) seen += " " + std::to_string(drop->Amount) + " " + drop->ItemId;
      }
    }
    return seen;
  }
  std::string Reported(const std::string& eventId) {
    const auto climbs = Server.Player().Of<Samples::Climbs>();
    const Client::TEnduranceTowerState& climb = climbs->ByEvent.at(eventId);
    const auto& floors = Towers()->GetEnduranceTowerEvent(eventId)->EnduranceTower->Floors;
    const auto& floor = floors.at(size_t(IndexOf(floors, climb.CurrentFloorId)));
    const int32_t own = IndexOf(floor->Stages, climb.CurrentStageId);
    const bool hasWon = climb.BattleState == Client::TEEnduranceTowerBattleState::COMPLETED;
    std::map<std::string, std::string> stages;
    for (const auto& stage : floor->Stages) {
      const int32_t index = stage->Index();
      stages[stage->Id] = index < own || (index == own && hasWon) ? "won" : index == own ? "open" : "locked";
    }
    std::string reported = std::to_string(floor->Index() + 1) + ": ";
    for (const auto& [id, status] : stages) reported += id + " " + status + ", ";
    reported += climb.StashLocked ? "closed" : "ready";
    for (const auto& drop : climb.StashContent) {
      reported += " " + std::to_string(drop.Amount) + " " + std::string(drop.ItemId);
    }
    return reported;
  }

  void ExpectAsReported(const std::string& eventId) {  // within a short time, and unchanged afterwards
    App->FramesUntil([&] { return Seen() == Reported(eventId); });
    Wait(1);
    EXPECT_EQ(Seen(), Reported(eventId));
  }

  // ---- The player's actions

  bool Fight(const std::vector<std::string>& team) {  // returns whether the battle was won
    ModePlayer::Team = team;
    Tap("Battle");
    Wait(1);
    ModePlayer::ChooseTeam();
    return UntilEnd() && End()->IsVictory;
  }
  bool GoOn() {  // returns to the screen before the team selection
    Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    const auto queue = Locator().Resolve<QueueService>();
    const bool isBack = App->FramesUntil([queue] {
      return State() == GameState::Home && !Shows("LOADING_01") &&
             !queue->QueueContainsCommand<GoToBeforeTeamSelectionCommand>();
    });
    Wait(2);
    return isBack;
  }
  void Heal() {  // at the server, as if paid for, before the game requests the characters' health
    const auto climbs = Server.Player().Of<Samples::Climbs>();
    for (auto& [id, climb] : climbs->ByEvent) climb.PlayerCollection = {};
  }
  void WinStage() {  // the last stage of a floor in the lighthouse, which opens the stash
    const auto climbs = Server.Player().Of<Samples::Climbs>();
    for (auto& [id, climb] : climbs->ByEvent) {
      if (id != Lighthouse || !climb.StashLocked) continue;
      climb.BattleState = Client::TEEnduranceTowerBattleState::COMPLETED;
      climb.StashLocked = false;
      climb.StashContent.emplace_back();
      climb.StashContent.back().ItemId = "iron";
      climb.StashContent.back().Amount = 2;
    }
    Towers()->SetStateCacheOutdated(Lighthouse);
  }
  void Claim() {
    Tap("Claim");
    ASSERT_TRUE(Until("Continue")) << Texts();
    Tap("Continue");
    Wait(2);
  }
};

TEST_F(TowerScreensTest, TheTowersEnergyIsShownOnceEnergiesAreLoaded) {
  const auto showsOnCards = [] {
    const auto cards = Engine::Scenes::FindAll<BottomEnduranceTowerStageViewModel>();
    return std::ranges::any_of(cards, [](const auto* card) { return card->IsShown() && card->EnergyIcon.Value(); });
  };
  Server.InjectFault("/energy/listGame", Fault::Refused, 10);
  Start();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  Enter(Belfry);
  EXPECT_FALSE(showsOnCards() || !The<TopBarPreviewFacade>()->HeldPlaces()->Items.empty());
  Server.ClearFaults();
  The<GameItemService>()->ListGameEnergies();
  WaitForResponses();
  EXPECT_EQ(The<TopBarPreviewFacade>()->HeldPlaces()->Items.size(), 1u);
  EXPECT_TRUE(App->FramesUntil(showsOnCards));
}

TEST_F(TowerScreensTest, ThreeFloorsCanBeClimbedByTaps) {
  const std::vector<std::string> friends{"chief", "judge", "mend", "sage"};
  UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::Event);
  for (const char* card : {"THE LIGHTHOUSE", "THE BELFRY"}) {  // first the card for all towers, then this tower's
    ASSERT_TRUE(Until(card)) << Texts();
    Tap(card);
  }
  ASSERT_TRUE(Until("OK")) << Texts();  // the popup says that the stash already contains something
  EXPECT_TRUE(Shows("ENDURANCE_FIRST_REWARDS_POPUP"));
  Tap("OK");
  Wait();
  ExpectAsReported(Belfry);

  // The player loses, tries again without visiting the tower, and returns with wounded characters.
  ASSERT_FALSE(Fight({"wall"}));
  The<EnduranceTowerBattleModeFacade>()->ShouldAutoRedirectToLastBattle = true;  // as the end screen does
  ASSERT_TRUE(GoOn());
  EXPECT_TRUE(App->FramesUntil([] { return Shows("SET_ATTACKERS"); }));
  for (int32_t i = 0; i < 5 && Shows("SET_ATTACKERS"); ++i) {  // first a popup asks which characters to heal
    UIManager::Instance().DisableLayer(1);
    PressBackKey();
    Wait(1);
  }
  ExpectAsReported(Belfry);

  int32_t claimed = 0;
  for (int32_t battles = 0; battles < 8; ++battles) {
    ASSERT_TRUE(Fight(friends)) << Seen();
    Heal();
    ASSERT_TRUE(GoOn());
    ExpectAsReported(Belfry);
    if (CanTap("Claim")) {
      ++claimed;
      Claim();
      ExpectAsReported(Belfry);
    }
    if (CanTap("OK")) Tap("OK");  // closes the popup with the contents of the new floor's stash
    Wait(1);
  }
  EXPECT_EQ(claimed, 4);
  EXPECT_TRUE(Seen().starts_with("4: ")) << Seen();
}

// The game is killed before the response has arrived. The next start must show the server's result of the claim.
TEST_F(TowerScreensTest, AfterAKillDuringAClaimTheTowerMatchesTheServer) {
  Enter(Belfry);
  ASSERT_TRUE(Until("OK")) << Texts();
  Tap("OK");
  Wait();
  {
    const auto climbs = Server.Player().Of<Samples::Climbs>();
    Client::TEnduranceTowerState& climb = climbs->ByEvent.at(Belfry);
    climb.CurrentStageId = "belfry_gate_3";
    climb.BattleState = Client::TEEnduranceTowerBattleState::COMPLETED;
    climb.StashLocked = false;
  }
  Towers()->SetStateCacheOutdated(Belfry);
  PressBackKey();
  Wait();
  Enter(Belfry);
  ExpectAsReported(Belfry);
  const int32_t claims = Server.Count("/enduranceTower/claimStash"), gems = Has("gems");
  Server.DelayResponses("/enduranceTower/claimStash", 1000);
  Tap("Claim");
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Count("/enduranceTower/claimStash") > claims; }));
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Has("gems"), gems + 5);
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  Enter(Belfry);
  ExpectAsReported(Belfry);
  EXPECT_TRUE(Seen().starts_with("2: ")) << Seen();
}

TEST_F(TowerScreensTest, ARefusedClaimCanBeRepeated) {
  Enter(Lighthouse);
  PressBackKey();
  Wait();
  WinStage();
  Enter(Lighthouse);
  const int32_t iron = Has("iron");
  Server.InjectFault("/enduranceTower/claimStash", Fault::Refused);
  Tap("Claim");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  ExpectAsReported(Lighthouse);
  EXPECT_EQ(Has("iron"), iron);
  Claim();
  ExpectAsReported(Lighthouse);
  EXPECT_EQ(Has("iron"), iron + 2);
}

TEST_F(TowerScreensTest, AFloorSellsItsOffers) {
  {
    const auto towers = Server.World().Of<Samples::Towers>();
    auto& offers = towers->Offered.OfferCardsByFloorId.emplace_back();
    offers.EventId = Belfry;
    for (const auto& tower : towers->Offered.EnduranceTowers) {
      for (const auto& floor : tower.Floors)
        offers.OfferCardsByFloorId[floor.Id].OfferCardsByPriority[1] = "offer_crate";
    }
  }
  Reset();
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  Enter(Belfry);
  ASSERT_TRUE(Until("OK")) << Texts();
  Tap("OK");
  Wait();
  ASSERT_TRUE(CanRead("Golden crate")) << Texts();
  const int32_t gold = The<InventoryFacade>()->Currency.Gold;
  Tap("300");
  Wait();
  Tap("Buy");  // buys 16 of them
  EXPECT_TRUE(App->FramesUntil([&] { return The<InventoryFacade>()->Currency.Gold == gold - 4800; })) << Texts();
}

static float Height() { return Engine::Properties::Global().Get<float>(EnduranceTowerBackgroundViewModel::HEIGHT); }

// The player can view any floor, and new data doesn't change the selection. The ground moves down while the view moves
// up.
TEST_F(TowerScreensTest, OtherFloorsCanBeViewedUntilTheTowerCloses) {
  Enter(Belfry);
  ASSERT_TRUE(Until("OK")) << Texts();
  Tap("OK");
  Wait();
  EXPECT_EQ(Height(), 0);
  Tap("4");
  Wait(2);
  EXPECT_FLOAT_EQ(Height(), 0.75f);
  EXPECT_TRUE(CanRead("Floor 4") && CanRead("Clear Floor 3 first") && !CanTap("Battle")) << Texts();
  Towers()->OnEnduranceTowerStatesUpdated.Raise();
  Wait();
  EXPECT_TRUE(CanRead("Floor 4")) << Texts();
  Enter(Lighthouse);  // as a link to another tower does
  EXPECT_TRUE(CanRead("The lighthouse") && CanRead("Ash has the key.") && !CanRead("The belfry")) << Texts();
  EXPECT_EQ(Towers()->GetCurrentEventInfo()->Id(), Lighthouse);
  Tap("Info");
  Wait();
  ASSERT_TRUE(Shows("ENDURANCE_TOWER_INFO_POPUP")) << Texts();
  Server.AdvanceTime(8 * Day);
  Towers()->RequestRefreshEvaluate();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
  EXPECT_FALSE(Shows("ENDURANCE_TOWER_INFO_POPUP"));
}

TEST_F(TowerScreensTest, ATowerClosedDuringTheTeamSelectionIsReported) {
  Enter(Lighthouse);
  Tap("Battle");
  Wait(1);
  Server.AdvanceTime(8 * Day);
  ModePlayer::Team = {"chief"};
  ModePlayer::ChooseTeam();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("This tower has closed."); })) << Texts();
}

TEST_F(TowerScreensTest, NoEnergyIsOfferedForAClosedTower) {
  Enter(Lighthouse);
  OfferEnergy("energy_tower");
  Wait();
  ASSERT_TRUE(Shows("BUY_ENERGY_POPUP")) << Texts();
  Server.AdvanceTime(8 * Day);
  Towers()->RequestRefreshEvaluate();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
  EXPECT_FALSE(Shows("BUY_ENERGY_POPUP")) << Texts();
}

TEST_F(TowerScreensTest, TheSelectedFloorIsVisibleInATowerOfAnyHeight) {
  for (const size_t count : {3, 7, 40}) {
    auto& floors = Towers()->GetEnduranceTowerEvent(Lighthouse)->EnduranceTower->Floors;
    while (floors.size() < count) {
      Client::TEnduranceTowerFloor floor;
      floor.Id = std::to_string(floors.size());
      floors.insert(floors.end() - 1, std::make_shared<EnduranceTowerFloorInfo>(floor, floors[0]->EnduranceTower));
    }
    Enter(Lighthouse);
    for (const int32_t floor : {0, 1, 2, int32_t(count) / 2, int32_t(count) - 2, int32_t(count) - 1}) {
      const std::string number = std::to_string(floor + 1);
      for (auto* button : Engine::Scenes::FindAll<EnduranceTowerFloorButtonViewModel>()) {
        if (button->FloorNumber == number) button->Click();
      }
      Wait(1);
      const auto isInSight = [&number] {
        return std::ranges::any_of(Kestrix::Pandrel::TargetFinder::Places(number), [](Engine::Vector2 position) {
          return position.X < 320 && position.Y > 40 && position.Y < 680;
        });
      };
      EXPECT_TRUE(App->FramesUntil(isInSight)) << floor << " of " << count;
    }
    PressBackKey();
    Wait();
  }
}

static std::string Music() {
  for (const auto* source : Engine::Scenes::FindAll<Engine::AudioSource>()) {
    if (source->Owner().Name == "Music" && source->IsPlaying()) return source->Clip->Name;
  }
  return "";
}

// The music also plays during the selection of the team, and again after the battle.
TEST_F(TowerScreensTest, ATowerHasItsOwnMusic) {
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(App->FramesUntil([] { return Music() != ""; }));
  const std::string town = Music();
  Enter(Lighthouse);
  const std::string tower = Music();
  EXPECT_NE(tower, town);
  Tap("Battle");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("SET_ATTACKERS"); }));
  Wait(1);
  EXPECT_EQ(Music(), tower);
  PressBackKey();
  Wait(1);
  ASSERT_TRUE(Fight({"chief", "judge", "mend", "sage"}));
  ASSERT_TRUE(GoOn());
  EXPECT_EQ(Music(), tower);
  ASSERT_TRUE(GoHome());
  Wait(1);
  EXPECT_EQ(Music(), town);
}

TEST_F(TowerScreensTest, AVisitLeavesNothingInMemory) {
  const auto visit = [this] {
    Enter(Lighthouse);
    Tap("2");
    Tap("Info");
    Wait();
    PressBackKey();
    Wait();
    PressBackKey();
    EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
    Wait();
    return Engine::Scenes::FindAll<Engine::Component>(true).size();
  };
  visit();
  const size_t after = visit();
  for (int32_t i = 0; i < 47; ++i) visit();
  EXPECT_EQ(visit(), after);
}

// Whatever the player taps, and whatever happens to the responses, at the end the screen must match the server.
TEST_F(TowerScreensTest, AfterRandomTapsTheScreenMatchesTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;  // some responses never arrive
  const int32_t taps = std::getenv("LONG_RUNS") ? 400 : 150;
  static const std::vector<std::string> targets{"1",     "2",        "3",         "4",   "Battle", "Claim",
                                                "Claim", "Continue", "Info",      "OK",  "Close",  "THE BELFRY",
                                                "Home",  "Back",     "Material1", "Gems"};
  ForEachLife(1, 20, [&](uint32_t seed) {
    std::mt19937 random(seed);
    const auto any = [&random](size_t count) { return random() % count; };
    for (int32_t tap = 0; tap < taps; ++tap) {
      if (!Shows("ENDURANCE_TOWER") && !Shows("ENDURANCE_TOWER_HUB")) {
        ASSERT_TRUE(GoHome()) << tap << ": " << Texts();
        if (any(2) == 0) WinStage();
        Enter(any(3) == 0 ? Belfry : Lighthouse);
      }
      if (any(20) == 0) Server.InjectFault("/enduranceTower/", Fault(any(6)));
      const std::string& target = targets[any(targets.size())];
      if (any(15) == 0) {
        PressBackKey();
      } else if (CanTap(target)) {
        Tap(target);
      }
      App->Frames(int32_t(any(60)));
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << Texts();
    Play(10, true);  // until the last unanswered call has ended
    ASSERT_TRUE(GoHome()) << Texts();
    Enter(Lighthouse);
    if (CanTap("OK")) Tap("OK");
    ExpectAsReported(Lighthouse);
  });
}

TEST_F(TowerScreensTest, ATowerCanBeClimbedWithoutItsPictures) {
  ContentStallSeconds = 1;
  Server.DelayResponses("/bundles/", 60'000);
  Enter(Lighthouse);
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("Battle"); }, 1000)) << Texts();
  Server.DelayResponses("/bundles/", 0);
}

// Whatever happens to a call, soon afterwards the screen must be complete, or the player must be on the previous
// screen.
TEST_F(TowerScreensTest, AnUnreliableConnectionNeverBlocksTheScreen) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  for (const char* path : {"/enduranceTower/getState", "/infobutton/listHashInfo", "/enduranceTower/evaluate"}) {
    for (const Fault fault : {Fault::Refused, Fault::Silence, Fault::Broken}) {
      SCOPED_TRACE(std::string(path) + " " + Engine::EnumName(fault));
      Towers()->SetStateCacheOutdated(Lighthouse);
      Server.InjectFault(path, fault);
      Enter(Lighthouse);
      Play(10, true);
      Server.ClearFaults();
      for (const char* button : {"OK", "Retry"}) {
        if (CanTap(button)) Tap(button);
      }
      Play(10);
      EXPECT_FALSE(Shows("BLOCKER_LOADING"));
      EXPECT_TRUE((CanTap("Battle") && CanRead("50")) || IsHome()) << Texts();  // the rewards of the battle
      ASSERT_TRUE(GoHome());
    }
  }
}

}  // namespace
}  // namespace Quib
