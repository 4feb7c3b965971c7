// Attacks in a war: who can begin one, how it ends, and what it counts.
#include "engine/physics/Physics.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "source/Features/BattleView/Totem/BattleStageTotemLoader.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Slots/CharacterPersistentHpViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/KilledFighter.h"

namespace Quib {
namespace {

[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&KilledFighter::Play));

struct WarAttacksTest : PlayedWar {};

TEST_F(WarAttacksTest, AnAttackCountsOnTheMapAndInTheLog) {
  ASSERT_TRUE(GoToWar());
  std::string log;
  Wars()->OnWarLogUpdatedEvent.Add([&](const auto& entries) {
    log.clear();
    for (const auto& entry : entries) log += entry->Message;
  });
  const std::string coin = Wars()->GetCurrencyId();
  const int32_t coins = Has(coin);
  ModePlayer::Stage = "gate";
  ASSERT_TRUE(Fight("war"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(WaitInRealTime([&] { return Has(coin) == coins + 10; }));
  EXPECT_EQ(Enemy("gate")->PlayerWins, 1);
  EXPECT_EQ(Enemy("gate")->GetCurrentState(), ENodeState::Defeated);
  EXPECT_TRUE(Wars()->LastBattleWarZone == EWarZone::Top);
  EXPECT_TRUE(WaitInRealTime([&] {
    return std::ranges::count(log, '\n') == 3;  // the log also contains the destruction of the node
  })) << log;
  EXPECT_TRUE(Leave());
  BeginNextPhase();  // there are no log entries for the next invasion yet
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
  Wars()->UpdateWarLog();
  EXPECT_TRUE(WaitInRealTime([&] { return log.empty(); })) << log;
}

TEST_F(WarAttacksTest, AVictoryCountsOnceWhicheverMessageArrivesFirst) {
  ASSERT_TRUE(GoToWar());
  Server.DelayResponses("/battle/finish", 300);
  ModePlayer::Stage = "gate";
  ModePlayer::Begin("war");
  ASSERT_TRUE(WaitInRealTime([this] {
    return Server.World()->Of<Samples::War>().Invasions.back().ScoreA->Wins == 4;
  }));  // includes the node's own points
  bool isKnown = false;
  Wars()->Evaluate([&](const auto&) { isKnown = true; }, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return isKnown; }));
  EXPECT_TRUE(End()->WaitingFinishedRequest);
  EXPECT_EQ(Enemy("gate")->PlayerWins, 1);
  ASSERT_TRUE(WaitInRealTime([] { return !End()->WaitingFinishedRequest; }));
  EXPECT_EQ(Enemy("gate")->PlayerWins, 1);
  EXPECT_EQ(Wars()->GetWarGroupStateInfo()->Invasion->WinsPerNode["gate"], 1);
}

TEST_F(WarAttacksTest, AVictoryWhoseResponseIsLostAppearsAfterReloading) {
  ASSERT_TRUE(GoToWar());
  Server.InjectFault("/battle/finish", Samples::Fault::Broken, 1000);
  ModePlayer::Stage = "gate";
  ASSERT_TRUE(Fight("war"));
  Server.ClearFaults();
  EXPECT_TRUE(WaitInRealTime([] { return Enemy("gate")->PlayerWins == 1; }));
}

TEST_F(WarAttacksTest, ALateAttackDoesNotCountAgainstTheNextEnemy) {
  ASSERT_TRUE(GoToWar());
  const int32_t coins = Has(Wars()->GetCurrencyId());
  ModePlayer::Stage = "gate";
  ModePlayer::Begin("war");
  ASSERT_TRUE(App->FramesUntil([] { return State() == GameState::Pranking; }));
  WaitForResponses();  // the server may still be starting the battle
  BeginNextPhase();
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
  const auto war = Server.World().Of<Samples::War>();
  EXPECT_EQ(war->Invasions.size(), 4u);
  EXPECT_EQ(war->Invasions.back().ScoreA->TotalAttempts, 0);
  EXPECT_EQ(Has(Wars()->GetCurrencyId()), coins);
}

TEST_F(WarAttacksTest, ABattlesTimeLimitEndsBeforeItsPhase) {
  ASSERT_TRUE(GoToWar());
  EXPECT_FLOAT_EQ(Wars()->GetBattleTimeoutInSeconds(), float(Wars()->GetWarMapConfig()->BattleTimeoutInMillis) / 1000);
  Server.SetTime(Wars()->GetCurrentPhaseEndTimestamp() - 25'000);
  Owls()->RequestRefreshedAlliance();  // the game learns the time from any response
  EXPECT_TRUE(WaitInRealTime([] { return int32_t(Wars()->GetBattleTimeoutInSeconds()) <= 15; }));
}

TEST_F(WarAttacksTest, AnImpossibleAttackShowsTheReasonAndReturnsToTheMap) {
  ASSERT_TRUE(GoToWar());
  Wars()->OpenScene({});
  const auto isAtMap = [] { return CanSee("ALLIANCE_WARS_INVASION") && !Shows("LOADING_01"); };
  ASSERT_TRUE(WaitInRealTime(isAtMap));
  const auto keep = Enemy("keep");
  const auto context = Wars()->SetupNodeAttack(*keep);
  ASSERT_TRUE(context);
  EXPECT_EQ(context->CharactersIdAndLostHp.size(), 1u);
  // Includes the node's buff.
  EXPECT_GT(context->Defenders[0]->Power(), keep->NextDefenderNodeTeam()->GetCharacters()[0]->Power());
  The<TeamSelectionFacade>()->OpenAttackScreen(context);
  keep->NumberOfDefeats = 1;  // simulates that another member has just beaten this team
  ModePlayer::ChooseTeam();
  const auto expectMessage = [&](const std::string& words) {
    EXPECT_TRUE(WaitInRealTime([&] { return CanRead(words); })) << Texts();
    EXPECT_TRUE(CanRead("Alliance wars") && !Shows("ERROR")) << Texts();
    Tap("OK");
    EXPECT_TRUE(App->FramesUntil(isAtMap)) << Texts();
  };
  const std::string quicker = "Someone was faster. Take another look at the building!";
  expectMessage(quicker);
  EXPECT_EQ(Server.Count("/alliancewar/startNodeAttack"), 0);
  using enum Client::TECustomErrorType;
  for (const auto& [reason, words] :
       {std::pair(ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE, quicker),
        {ERROR_ALLIANCE_WAR_ATTACKS_LIMITS_EXCEEDED, "This building has already fallen."}}) {
    Server.Refuse("/alliancewar/startNodeAttack", reason);
    ModePlayer::Stage = "gate";
    ModePlayer::Begin("war");
    expectMessage(words);
  }

  Enemy("keep")->Config->AttackCost = 10'000;
  Wars()->StartNodeAttack("Foxes", "keep");
  EXPECT_TRUE(WaitInRealTime([] { return Shows("BUY_ENERGY_POPUP"); }));
}

TEST_F(WarAttacksTest, AnAbandonedAttackBlocksItsNodeForOneBattlesTime) {
  ASSERT_TRUE(GoToWar());
  const auto stateOfGate = [this] {
    bool isKnown = false;
    Wars()->Evaluate([&isKnown](const auto&) { isKnown = true; }, {}, true);
    EXPECT_TRUE(WaitInRealTime([&isKnown] { return isKnown; }));
    return Enemy("gate")->GetCurrentState();
  };
  const int64_t now = Server.Time();
  {
    auto world = Server.World();
    auto& war = world->Of<Samples::War>();
    war.Maps["Foxes"].BattleNodes["gate"].AttackerId = "ben";
    war.Attacked[{"Foxes", "gate"}] = now;
  }
  EXPECT_EQ(stateOfGate(), ENodeState::UnderAttack);
  Server.SetTime(now + Wars()->GetWarMapConfig()->BattleTimeoutInMillis);
  EXPECT_EQ(stateOfGate(), ENodeState::AvailableToAttack);
}

// The player may have fought another battle, started from a hero's screen. Returning to the map then loads it again.
TEST_F(WarAttacksTest, AFailedAttackIsExplainedOnTheMapAfterAnotherBattle) {
  ASSERT_TRUE(GoToWar());
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION"); }));
  Wars()->StartNodeAttack("Foxes", "gate");
  Locator().Resolve<BackButtonFacade>()->SaveBeforeTeamSelectionState();
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  ASSERT_TRUE(App->FramesUntil([] { return State() == GameState::Home && CanSee("SET_ATTACKERS"); })) << Texts();
  Server.Refuse("/alliancewar/startNodeAttack",
                Client::TECustomErrorType::ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE);
  ModePlayer::ChooseTeam();
  EXPECT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_WARS_INVASION") && !Shows("LOADING_01"); })) << Texts();
  Wait(1);
  EXPECT_TRUE(CanRead("Someone was faster. Take another look at the building!")) << Texts();
}

TEST_F(WarAttacksTest, TheTeamSelectionShowsTheDefendersWounds) {
  ASSERT_TRUE(GoToWar());
  const auto keep = Enemy("keep");
  keep->NextDefenderNodeTeam()->GetCharacters().at(0)->LostHp = 100;
  The<TeamSelectionFacade>()->OpenAttackScreen(Wars()->SetupNodeAttack(*keep));
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  Wait();
  auto bars = Engine::Scenes::FindAll<CharacterPersistentHpViewModel>();
  std::erase_if(bars, [](const auto* bar) { return !bar->HealthBarActive; });
  ASSERT_EQ(bars.size(), 1u);
  EXPECT_TRUE(bars[0]->IsAlive && bars[0]->HealthBar > 0 && bars[0]->HealthBar < 1);
}

TEST_F(WarAttacksTest, DamageReducesTheHealthFromBuffsLast) {
  const auto chief = Locator().Resolve<GameItemFacade>()->GetGameItemById<GICharacter>("chief");
  GICharacterAttributeData defender(chief, {.Level = 3, .Quality = 2, .Evolution = 1});
  const float health = float(defender.Health());
  const auto overture = std::make_shared<TotemBuffData>();
  overture->SkillId = "drum_1_overture";  // increases health by 5 %
  const auto left = [&](const AllianceWarsTotemInfo::Buffs& buffs) {
    return AllianceWarsFacade::GetCharacterCurrentPercentageHp(defender, buffs);
  };
  EXPECT_FLOAT_EQ(left({overture}), 1);
  defender.LostHp = int32_t(health);
  EXPECT_FLOAT_EQ(left({overture}), (health * 1.05f - health) / (health * 1.05f));
  EXPECT_FLOAT_EQ(left({}), 1 / health);  // a fighter who hasn't fallen keeps at least one point
}

TEST_F(WarAttacksTest, AfterAKilledGameTheBattleIsResumedOrLost) {
  App.reset();
  BeginWar();
  for (const char* button : {"Yes", "No"}) {
    SCOPED_TRACE(button);
    KilledFighter::FightAndKill(*this, "war", "/alliancewar/startNodeAttack");
    Start();
    ASSERT_TRUE(App->FramesUntil([&] { return CanRead(button); }, 3000));
    Tap(button);
    const auto score = [this] { return *Server.World()->Of<Samples::War>().Invasions.back().ScoreA; };
    if (button == std::string("Yes")) {
      ASSERT_TRUE(UntilEnd());
      EXPECT_TRUE(End()->IsVictory);
      EXPECT_TRUE(Wars()->LastBattleWarZone);  // the map opens in this zone next
      EXPECT_TRUE(Leave());
      EXPECT_EQ(score().Wins, 1);
      BeginWar();  // so that the team may fight again
    } else {
      ASSERT_TRUE(GoHome());
      EXPECT_TRUE(WaitInRealTime([&] { return score().TotalAttempts == 1; }));
      EXPECT_EQ(score().Wins, 0);
    }
    App.reset();
  }
}

TEST_F(WarAttacksTest, ResumingABattleAfterItsWarOrPhaseSaysThatItIsOver) {
  for (const bool isWarOver : {true, false}) {
    SCOPED_TRACE(isWarOver);
    App.reset();
    BeginWar();
    KilledFighter::FightAndKill(*this, "war", "/alliancewar/startNodeAttack");
    if (isWarOver) {
      Server.AlterResponses([](Client::TBase& record) {
        if (auto* wars = dynamic_cast<Client::TEvaluateAllianceWarResponse*>(&record)) wars->EvaluationResult.clear();
      });
    } else {
      BeginNextPhase();
    }
    Start();
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("Yes"); }, 3000));
    Tap("Yes");
    ASSERT_TRUE(App->FramesUntil([] { return Shows("HOME") && CanTap("OK"); }, 3000)) << Texts();
    EXPECT_TRUE(CanRead("The battle is over.")) << Texts();
    Tap("OK");
    EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
    Server.AlterResponses({});
  }
}

struct SeenWarTest : PlayedWar {
  SeenWarTest() { UnseenBattle::IsStageSeen = true; }
  ~SeenWarTest() override { UnseenBattle::IsStageSeen = false; }
};

TEST_F(SeenWarTest, ATotemListsTheBuffsOfBothSides) {
  ASSERT_TRUE(GoToWar());
  ModePlayer::Stage = "gate";
  ModePlayer::Begin("war");
  const auto isOwnTurn = [] {
    const auto skills = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
    return std::ranges::any_of(skills, [](const auto* skill) { return skill->IsActive.Value(); });
  };
  ASSERT_TRUE(App->FramesUntil(isOwnTurn, 5000));
  const auto totem = Engine::Scenes::FindAll<BattleStageTotemLoader>().at(0);
  ASSERT_TRUE(App->FramesUntil([&] { return totem->LoadedTotem() != nullptr; }));
  Wait(1);
  TapAt(MaestroCameraComponent::Instance()->CurrentCamera()->ToScreen(
      totem->Owner().Require<Engine::BoxCollider>().WorldCenter()));
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_TOTEM_POPUP_ATTACK"); }));
  Wait(2);
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([&] { return CanSee("VADOV") && isOwnTurn(); }));
}

}  // namespace
}  // namespace Quib
