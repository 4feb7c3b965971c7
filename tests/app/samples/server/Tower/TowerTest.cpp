// Climbing an endurance tower: wounded characters stay wounded, and the stash fills.
#include "app/samples/server/Towers.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct TowerTest : PlayedModes {
  using State = EnduranceTowerFacade::State;

  static Engine::Ref<EnduranceTowerFacade> Towers() { return Locator().Resolve<EnduranceTowerFacade>(); }
  State Newest() {
    State newest;
    Towers()->GetNewestState("climb_1", [&](const State& state) { newest = state; });
    EXPECT_TRUE(App->FramesUntil([&] { return newest != nullptr; }));
    return newest;
  }
  std::string Place() { return Newest()->CurrentFloorId + "/" + Newest()->CurrentStageId; }
  static GICharacterAttributeData Strength(const std::string& id) {
    return GICharacterAttributeData(Locator().Resolve<GameItemFacade>()->GetGameItemById<GICharacter>(id), {1, 1, 1});
  }
  bool Climb(const std::vector<std::string>& team) {
    ModePlayer::Team = team;
    const bool hasWon = Fight("tower") && End()->IsVictory;
    return Leave() && hasWon;
  }
};

TEST_F(TowerTest, WoundsStayRevivalsCostMoreAndTheStashFills) {
  std::map<std::string, int32_t> lostAtStart;
  UnseenBattle::Begins.Add([&](Battle::BattleInstance& battle) {
    lostAtStart.clear();
    const Battle::BattleTeam& team = battle.InitializationData().LeftTeam;
    for (size_t i = 0; i < team.CharacterIds.size(); ++i) lostAtStart[team.CharacterIds[i]] = team.LostHps[i];
  });
  const std::vector<std::string> friends{"chief", "judge", "mend", "sage"};
  ASSERT_TRUE(Climb(friends));
  EXPECT_EQ(Place(), "cellar/cellar_stairs");
  std::map<std::string, int32_t> lost;
  for (const auto& [id, character] : Newest()->PlayerCollection) lost[id] = character.LostHp;
  ASSERT_EQ(lost.size(), 4u);

  // A fallen character is revived, which costs more the next time.
  ASSERT_FALSE(Climb({"wall"}));
  const auto wall = Strength("wall");
  ASSERT_FALSE(Newest()->PlayerCollection.at("wall").IsAlive);
  EXPECT_FALSE(Towers()->GetHealthBarState(false, wall).IsAlive);
  const auto price = Towers()->GetHealItem(wall);
  ASSERT_TRUE(price);
  EXPECT_EQ(price->ToString(), GIQuantifiedGameItemReference("iron", 1).ToString());
  const int32_t iron = Has("iron");
  Towers()->RequestHeal(wall, *price);
  Towers()->RequestHeal(wall, *price);  // he is already being healed
  ASSERT_TRUE(App->FramesUntil([] { return !Towers()->IsSomeCharacterBeingHealed(); }));
  EXPECT_EQ(Has("iron"), iron - 1);
  EXPECT_EQ(Towers()->GetHealthBarState(false, wall).CurrentPercentageHp, 100);
  EXPECT_EQ(Towers()->GetHealItem(wall)->Amount, 3);
  Towers()->RequestHeal(wall, *Towers()->GetHealItem(wall));  // as if he had fallen again
  ASSERT_TRUE(App->FramesUntil([] { return !Towers()->IsSomeCharacterBeingHealed(); }));
  EXPECT_EQ(Has("iron"), iron - 4);

  EXPECT_FALSE(Towers()->IsEventToShowInitialReward("climb_1"));
  ASSERT_TRUE(Climb(friends));
  EXPECT_EQ(lostAtStart, lost);
  EXPECT_TRUE(Towers()->IsEventToShowInitialReward("climb_1"));  // the player reaches another floor
  EXPECT_EQ(Place(), "lamp_room/lamp");

  // In other modes they aren't wounded.
  ModePlayer::Stage = "stage_pier";
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(End()->IsVictory);
  ASSERT_TRUE(Leave());
  for (const auto& [id, hp] : lostAtStart) EXPECT_EQ(hp, 0) << id;

  ASSERT_TRUE(Climb({"chief", "judge", "mend"}));
  EXPECT_EQ(lostAtStart.count("ember"), 1u);  // the tower lends her to the player
  ASSERT_FALSE(Newest()->StashLocked);
  EXPECT_EQ(Newest()->StashContent.size(), 3u);
  Towers()->OnEnduranceTowerStatesUpdated.Add([] { throw Engine::MissingError("a screen that fails"); });
  Towers()->RequestClaimStash("climb_1", "lamp");  // works although a screen fails and the stash's own is closed
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetCachedState("climb_1")->CurrentStageId == "roof"; }));
  EXPECT_EQ(Has("iron"), iron - 4 + 6);
}

TEST_F(TowerTest, ANewFloorsStashIsShownEvenIfTheResponseIsLost) {
  const std::vector<std::string> friends{"chief", "judge", "mend", "sage"};
  ASSERT_TRUE(Climb(friends));
  Server.InjectFault("/battle/finish", Samples::Fault::Broken);
  ASSERT_TRUE(Climb(friends));
  EXPECT_TRUE(Towers()->IsEventToShowInitialReward("climb_1"));
}

// Continues directly with the next stage, before the wounds from the last battle were requested.
static const ModePlayer::Mode _next("next stage of the tower", [] {
  const auto event = PlayedGame::Locator().Resolve<EnduranceTowerFacade>()->GetCurrentEventInfo();
  PlayedGame::Locator().Resolve<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
      event->EnduranceTower->Floors.at(0)->Stages.at(1));
});

TEST_F(TowerTest, ATeamConfirmedAtOnceFightsWithItsWounds) {
  ASSERT_TRUE(Climb({"chief", "judge", "mend", "sage"}));
  int32_t lost = 0;
  UnseenBattle::Begins.Add([&](Battle::BattleInstance& battle) {
    for (int32_t hp : battle.InitializationData().LeftTeam.LostHps) lost += hp;
  });
  Server.InjectFault("/enduranceTower/getState", Samples::Fault::Refused);  // then the wounds are unknown
  ModePlayer::Begin("next stage of the tower");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  ModePlayer::GiveUp();
  Play(0.4);
  EXPECT_TRUE(Shows("SET_ATTACKERS") && !Shows("LOADING_01"));
  ASSERT_TRUE(Fight("next stage of the tower"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_GT(lost, 0);
}

// Reported twice, the tower would appear before its pictures are loaded.
TEST_F(TowerTest, EachStateIsReportedToScreensOnce) {
  ASSERT_EQ(Place(), "cellar/cellar_door");
  Towers()->SetStateCacheOutdated("climb_1");
  int32_t reportCount = 0;
  const SharedGuard following = Towers()->FollowState("climb_1", [&reportCount](const State&) { ++reportCount; });
  ASSERT_TRUE(App->FramesUntil([&reportCount] { return reportCount > 0; }));
  EXPECT_EQ(reportCount, 1);
}

// ---- The player has fought on another device since this one has loaded the wounds

struct OtherDeviceTest : TowerTest {
  void SetUp() override {
    TowerTest::SetUp();
    ASSERT_EQ(Place(), "cellar/cellar_door");
  }
  void ChooseStage() {
    {
      const auto world = Server.World();
      auto& climb = world->Players.begin()->second.Of<Samples::Climbs>().ByEvent.at("climb_1");
      climb.PlayerCollection["wall"].IsAlive = false;
    }
    const auto event = Towers()->GetMainEnduranceTowerEvent();
    Towers()->SetCurrentEnduranceTowerEventInfo(event);
    Locator().Resolve<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(
        event->EnduranceTower->Floors.at(0)->Stages.at(0));
  }
  void ChooseWall() {
    ChooseStage();
    ModePlayer::Team = {"wall"};
    ModePlayer::ChooseTeam();
  }
  const char* Advice = "Someone in your team is hurt. Heal your heroes, or choose others.";
};

TEST_F(OtherDeviceTest, CharactersFallenOnAnotherDeviceCannotFight) {
  Server.DelayResponses("/enduranceTower/getState", 1'000'000);
  ChooseWall();
  Play(4, true);
  EXPECT_TRUE(Shows("LOADING_01")) << Texts();  // the player has tapped "FIGHT" before the response
  ModePlayer::GiveUp();
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([this] { return !Shows("LOADING_01") && CanRead(Advice); })) << Texts();
  EXPECT_EQ(Server.Count("/enduranceTower/startStage"), 0);
}

TEST_F(OtherDeviceTest, ViewingAnotherTowerDoesNotHideTheWounds) {
  ChooseStage();
  ASSERT_TRUE(Newest());
  Towers()->SetCurrentEnduranceTowerEventInfo(Towers()->GetEnduranceTowerEvent("climb_2"));
  Towers()->GetCurrentEventState();
  ASSERT_TRUE(WaitForResponses());
  ModePlayer::Team = {"wall"};
  ModePlayer::ChooseTeam();
  EXPECT_TRUE(App->FramesUntil([this] { return CanRead(Advice); })) << Texts();
  Play(1);
  EXPECT_FALSE(Shows("LOADING_01")) << Texts();
}

TEST_F(OtherDeviceTest, WoundsThatFailToLoadLeadBackToTheTeamSelection) {
  Server.InjectFault("/enduranceTower/getState", Samples::Fault::Refused, 10);
  ChooseWall();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  ModePlayer::GiveUp();
  Tap("OK");
  Play(5);
  EXPECT_TRUE(Shows("SET_ATTACKERS") && !Shows("LOADING_01") && !Shows("ERROR")) << Texts();
  Server.ClearFaults();
  ModePlayer::ChooseTeam();
  EXPECT_TRUE(App->FramesUntil([this] { return CanRead(Advice); })) << Texts();
  EXPECT_EQ(Server.Count("/enduranceTower/startStage"), 0);
}

TEST_F(OtherDeviceTest, NoBattleIsStartedAfterALostConnection) {
  Server.InjectFault("/enduranceTower/getState", Samples::Fault::Fails, 10);
  ChooseWall();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("The connection was lost."); })) << Texts();
  ModePlayer::GiveUp();
  Play(1);
  EXPECT_EQ(Server.Count("/enduranceTower/startStage"), 0);
}

// This includes wounds that were healed in this battle: otherwise surrendering would be the cheapest way to heal.
TEST_F(TowerTest, SurrenderingKeepsTheWounds) {
  const std::vector<std::string> friends{"chief", "judge", "mend", "sage"};
  ASSERT_TRUE(Climb(friends));
  std::map<std::string, int32_t> before, after;
  for (const auto& [id, character] : Newest()->PlayerCollection) before[id] = character.LostHp;

  const Battle::BattleInstance* battle = nullptr;
  UnseenBattle::Begins.Add([&](Battle::BattleInstance& begun) { battle = &begun; });
  int32_t turns = 0;
  UnseenBattle::Decide = [&](const auto& request) -> std::optional<UnseenBattle::Decision> {
    if (++turns < 4) return Battle::BattleUtils::DecideAutomatically(request);
    for (const Battle::VadovCharacter* hero : battle->VadovModel->Team1) {
      after[hero->GameItemId()] = std::max(hero->GetLostHp(), before[hero->GameItemId()]);
    }
    return std::nullopt;
  };
  EXPECT_FALSE(Climb(friends));
  EXPECT_NE(after, before);
  for (const auto& [id, character] : Newest()->PlayerCollection) EXPECT_EQ(character.LostHp, after[id]) << id;
}

TEST_F(TowerTest, ARevivalWhoseResponseIsLostIsPaidOnce) {
  ASSERT_FALSE(Climb({"wall"}));
  ASSERT_FALSE(Newest()->PlayerCollection.at("wall").IsAlive);
  const auto wall = Strength("wall");
  const int32_t iron = Has("iron");
  Server.InjectFault("/enduranceTower/revive", Samples::Fault::Broken, 10);
  Towers()->RequestHeal(wall, *Towers()->GetHealItem(wall));
  ASSERT_TRUE(App->FramesUntil([] { return !Towers()->IsSomeCharacterBeingHealed(); }));
  Server.ClearFaults();
  EXPECT_EQ(Has("iron"), iron - 1);
  EXPECT_TRUE(Newest()->PlayerCollection.at("wall").IsAlive);
}

// With Drum, who raises everybody's health, a character can lose more than its own maximum.
TEST_F(TowerTest, ABarelySurvivingCharacterHasTheServersWounds) {
  ASSERT_EQ(Place(), "cellar/cellar_door");
  const int32_t lost = Strength("chief").Health() + 10'000;
  {
    const auto world = Server.World();
    auto& climb = world->Players.begin()->second.Of<Samples::Climbs>().ByEvent.at("climb_1");
    climb.PlayerCollection["chief"].IsAlive = true;
    climb.PlayerCollection["chief"].LostHp = lost;
  }
  Towers()->SetStateCacheOutdated("climb_1");
  std::vector<int32_t> lostAtStart;
  UnseenBattle::Begins.Add(
      [&](Battle::BattleInstance& battle) { lostAtStart = battle.InitializationData().LeftTeam.LostHps; });
  ASSERT_TRUE(Climb({"chief", "judge", "mend", "sage"}));
  EXPECT_EQ(lostAtStart.at(0), lost);
  EXPECT_EQ(Place(), "cellar/cellar_stairs");
}

// The server may have sent the towers again meanwhile.
TEST_F(TowerTest, TryingAgainReturnsToTheTeamSelection) {
  ASSERT_FALSE(Climb({"wall"}));
  Team fallen;
  fallen.PutCharacterInSlot(0, std::make_shared<GICharacterAttributeData>(Strength("wall")));
  const auto battles = Locator().Resolve<EnduranceTowerBattleModeFacade>();
  battles->ShouldAutoRedirectToLastBattle = true;  // as the end screen does
  const auto before = Towers()->GetMainEnduranceTowerEvent();
  EXPECT_FALSE(Towers()->GetEnduranceTowerEvent("another"));
  ASSERT_TRUE(App->FramesUntil([&] { return Towers()->GetMainEnduranceTowerEvent() != before; }));
  Towers()->SelectEnduranceTower(Towers()->GetMainEnduranceTowerEvent());
  ASSERT_TRUE(Newest());
  EXPECT_TRUE(Towers()->IsSomeCharacterDead(fallen));
  EXPECT_FALSE(Towers()->AreAllCharactersAtFullHealth(fallen));
  ASSERT_TRUE(App->FramesUntil([] { return Shows("SET_ATTACKERS"); }));
  const auto context = std::dynamic_pointer_cast<SetAttackerTeamSelectionContext>(
      Locator().Resolve<TeamSelectionFacade>()->CurrentContext());
  EXPECT_EQ(context->DefendersTitle, "cellar_door_description");
  EXPECT_TRUE(context->OpenHealPopupAutomatically);
  EXPECT_TRUE(!context->CanFight("wall") && context->CanFight("chief"));
  EXPECT_FALSE(battles->ShouldAutoRedirectToLastBattle);
}

TEST_F(TowerTest, AStashWhoseResponseIsLostIsReceived) {
  ASSERT_EQ(Place(), "cellar/cellar_door");
  {
    const auto world = Server.World();
    auto& climb = world->Players.begin()->second.Of<Samples::Climbs>().ByEvent.at("climb_1");
    climb.StashLocked = false;
    Client::TItemDrop iron;
    iron.ItemId = "iron";
    iron.Amount = 6;
    climb.StashContent = {iron};
  }
  const int32_t before = Has("iron");
  Server.InjectFault("/enduranceTower/claimStash", Samples::Fault::Broken);
  int32_t shown = 0;
  Towers()->OnClaimStashResponse.Add([&shown](const auto& drops, const auto&) {
    for (const auto& drop : drops) shown += drop->Amount;
  });
  Towers()->RequestClaimStash("climb_1", "cellar_door");
  EXPECT_TRUE(App->FramesUntil([&] { return shown == 6; }));
  EXPECT_EQ(Has("iron"), before + 6);
  EXPECT_EQ(Place(), "cellar/cellar_stairs");
}

TEST_F(TowerTest, TheErrorForAnInvalidBattleCanBeForced) {
  Towers()->ForceInDevelopmentError();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
}

TEST_F(TowerTest, TheEndOfATowerCausesOnlyAFewRequests) {
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  const int32_t before = Server.Count("/enduranceTower/evaluate");
  Server.AdvanceTime(8 * Day);
  Towers()->RequestRefreshEvaluate();
  ASSERT_TRUE(App->FramesUntil([] { return !Towers()->GetMainEnduranceTowerEvent(); }));
  Play(12);
  EXPECT_LE(Server.Count("/enduranceTower/evaluate"), before + 3);
}

TEST_F(TowerTest, ATowerThatReplacesAnotherIsShown) {
  ASSERT_TRUE(App->FramesUntil([] { return Towers()->GetMainEnduranceTowerEvent() != nullptr; }));
  {
    const auto towers = Server.World().Of<Samples::Towers>();
    for (auto& event : towers->Offered.EventConfigs) event.Id += "_anew";
  }
  Towers()->RequestRefreshEvaluate();
  EXPECT_TRUE(App->FramesUntil([] {
    const auto tower = Towers()->GetMainEnduranceTowerEvent();
    return tower && tower->Id().ends_with("_anew");
  }));
}

TEST_F(TowerTest, ATowerWithoutAnEndCausesNoRequests) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* towers = dynamic_cast<Client::TEvaluateEnduranceTowerResponse*>(&record);
    if (!towers) return;
    for (Client::TPlayerEnduranceTowerEvent& event : towers->ActiveEvents) event.EndDate = INT64_MAX;
  });
  Towers()->RequestRefreshEvaluate();
  ASSERT_TRUE(WaitForResponses());
  const int32_t before = Server.Count("/enduranceTower/evaluate");
  Play(5);
  EXPECT_EQ(Server.Count("/enduranceTower/evaluate"), before);
}

TEST_F(TowerTest, AnEndDuringABattleIsNoticedSoonAfterIt) {
  ModePlayer::Team = {"chief", "judge", "mend", "sage"};
  ModePlayer::Begin("tower");
  ASSERT_TRUE(App->FramesUntil([] { return PlayedModes::State() == GameState::Pranking; }));
  WaitForResponses();  // the server may still be starting the battle
  Server.AdvanceTime(8 * Day);
  ASSERT_TRUE(UntilEnd());
  Play(4);  // on the screen with the rewards
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(61'000);
  Towers()->GetNewestState("climb_1", {});  // the response contains the time
  EXPECT_TRUE(App->FramesUntil([] { return !Towers()->GetMainEnduranceTowerEvent(); }));
}

}  // namespace
}  // namespace Quib
