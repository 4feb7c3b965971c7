// How a battle begins while its request is pending, and who is notified of its end.
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"
#include "source/Features/BattleModes/VadovMaestroInput.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "tests/support/OwnedItems.h"
#include "tests/support/TestBattle.h"

namespace Quib {
namespace {

using Battle::EVadovGameMode;

struct Stage : Engine::Object, IStageInfo {
  bool HasStarCrate = false;
  bool FillsStarCrate() const override { return HasStarCrate; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return {"skill"}; }
  std::string GetEndMatchUIState() const override { return "END"; }
  std::string GetRegionId() const override { return ""; }
  std::string GetStageId() const override { return "stage"; }
};

struct BattleRoadTest : OwnedItemsTest {
  QueueService Queue;
  QuibStateManager Game;
  UiFlowFacade Flow;
  EndMatchFacade End{Queue, Game};
  EndMatchSystem System{End, Flow, Game};
  BattleFacade Facade{System, End, Services, Game, CatalogueFacade, {}};
  std::string Received;

  static std::shared_ptr<Battle::BattleInstance> MakeBattle() {
    return std::make_shared<Battle::BattleInstance>(Battle::Support::MakeBattleData({{.Id = "a"}}, {{.Id = "b"}}, 0));
  }
  static Client::TBattleParameters Seed(int32_t seed) {
    Client::TBattleParameters parameters;
    parameters.Seed = seed;
    return parameters;
  }
  int32_t SeedOf(const Battle::BattleInstance& battle) const { return battle.InitializationData().Seed; }
};

TEST_F(BattleRoadTest, TheServersSeedIsAppliedBeforeOrAfterTheBattleIsBuilt) {
  Game.RequestStateChange(GameState::Pranking);
  for (const bool isReplyFirst : {true, false}) {
    Facade.BeginBattle({}, [this] { Received += "built "; });
    EXPECT_FALSE(Facade.ReadyForBattleStart);
    if (isReplyFirst) Facade.HandleReply(Seed(7));
    App.Frames(3);
    const auto battle = Facade.BattleInstanceToUpdateSeed = MakeBattle();
    if (!isReplyFirst) Facade.HandleReply(Seed(7));
    App.Frames(2);
    EXPECT_TRUE(Facade.ReadyForBattleStart);
    EXPECT_EQ(SeedOf(*battle), 7);
  }
  EXPECT_EQ(Received, "built built ");
}

TEST_F(BattleRoadTest, ANewBattleIgnoresTheResponseForThePreviousOne) {
  Game.RequestStateChange(GameState::Pranking);
  Facade.BeginBattle({}, {});
  App.Frames(3);
  Facade.BeginBattle({}, {});
  const auto battle = Facade.BattleInstanceToUpdateSeed = MakeBattle();
  Facade.HandleReply(Seed(1));
  App.Frames(3);
  EXPECT_FALSE(Facade.ReadyForBattleStart);
  EXPECT_EQ(SeedOf(*battle), 0);
  Facade.HandleReply(Seed(2));
  App.Frames(3);
  EXPECT_EQ(SeedOf(*battle), 2);
}

TEST_F(BattleRoadTest, ARejectedBattleReturnsHomeOnce) {
  Game.RequestStateChange(GameState::Pranking);
  Facade.BeginBattle({}, [this] { Received += "built"; });
  Facade.AbandonBattle();  // before anything has happened
  App.Frames(3);
  EXPECT_EQ(Received, "");
  EXPECT_EQ(Game.CurrentState(), GameState::Pranking);
  Facade.BeginBattle({}, {});
  App.Frames(3);
  Facade.AbandonBattle();
  EXPECT_EQ(Game.CurrentState(), GameState::Home);
  Game.RequestStateChange(GameState::Pranking);
  Facade.AbandonBattle();
  EXPECT_EQ(Game.CurrentState(), GameState::Pranking);
}

TEST_F(BattleRoadTest, PredefinedAttackersComeFirst) {
  auto strength = [this](const std::string& id, int32_t level) {
    Client::TCharacter record;
    record.Id = record.Name = id;
    record.RelatedRegionList = {"north", "south"};
    return std::make_shared<GICharacterAttributeData>(AddModel<GICharacter>(record), CharacterProgress{.Level = level});
  };
  PreBattleParameters parameters;
  parameters.PredefinedAttackers = {strength("lent", 9)};
  parameters.Attackers = {strength("own", 3), strength("other", 4)};
  parameters.Defenders = {strength("enemy", 5)};
  auto stage = std::make_shared<Stage>();
  Facade.StartBattle(parameters, stage, EVadovGameMode::Zaph);
  EXPECT_EQ(Facade.EndOf(nullptr, 0, false).Attackers.size(), 3u);
  EXPECT_EQ(Game.CurrentState(), GameState::Pranking);
  EXPECT_EQ(System.Stage(), stage);
  const auto input = Game.PopData().Share<VadovMaestroInput>();
  EXPECT_EQ(input->Attackers.CharacterIds, (std::vector<std::string>{"lent", "own", "other"}));
  EXPECT_EQ(input->Attackers.Levels, (std::vector<int32_t>{9, 3, 4}));
  EXPECT_EQ(input->Attackers.Regions[1], "north");
  EXPECT_EQ(input->Attackers.GadgetsInjectableSkills.size(), 3u);
  EXPECT_EQ(input->Attackers.InjectedSkills, (std::vector<std::string>{"skill"}));
  EXPECT_EQ(input->Defenders.CharacterIds, (std::vector<std::string>{"enemy"}));
  EXPECT_TRUE(input->Defenders.InjectedSkills.empty());
  EXPECT_EQ(input->GameMode, EVadovGameMode::Zaph);
}

// A newer catalogue, with a stronger defender, has come since the battle was built.
TEST_F(BattleRoadTest, AModeReportsTheTeamsOfTheBattle) {
  Client::TCharacter record;
  record.Id = record.Name = "enemy";
  PreBattleParameters parameters;
  parameters.Defenders = {
      std::make_shared<GICharacterAttributeData>(AddModel<GICharacter>(record), CharacterProgress{.Level = 5})};
  Facade.BeginBattle({}, [&] { Facade.StartBattle(parameters, std::make_shared<Stage>(), EVadovGameMode::Campaign); });
  App.Frames(3);
  Facade.BattleInstanceToUpdateSeed = MakeBattle();
  Client::TBattleParameters response = Seed(7);
  response.Defenders.resize(1);
  response.Defenders[0].Identifier = "enemy";
  response.Defenders[0].Level = 6;
  Facade.HandleReply(response);
  App.Frames(3);
  const auto battle = Facade.BattleInstanceToUpdateSeed = MakeBattle();  // the one that is fought
  App.Frames(3);
  EXPECT_TRUE(Facade.ReadyForBattleStart);
  EXPECT_EQ(Facade.EndOf(battle, 3, false).Defenders.at(0)->Level(), 6);
}

// The server replays the battle with the data that it has sent. For what it leaves out, it uses the game's values.
TEST_F(BattleRoadTest, ABattleIsRebuiltOnlyIfTheServersDataDiffers) {
  for (const char* id : {"hero", "ogre"}) {
    Client::TCharacter record;
    record.Id = record.Name = id;
    AddModel<GICharacter>(record);
  }
  Client::TBattleParameters same;
  same.Attackers = std::vector<Client::TBattleCharacter>(1);
  same.Attackers[0].Identifier = "hero";
  same.Defenders = std::vector<Client::TBattleCharacter>(1);
  same.Defenders[0].Identifier = "ogre";
  same.Defenders[0].Behavior = "brute";
  same.Defenders[0].LostHp = 3;
  same.ScoringRules.emplace_back().KnockOutScoringRule->Id = "knock_out";
  same.ScoringRules[0].KnockOutScoringRule->Points = 10;
  same.ScoringRules.emplace_back();  // a kind that only a later version of the game knows
  const auto build = [&] {
    PreBattleParameters parameters;
    parameters.Attackers = ClientBattleUtils::FromBattleCharacters(CatalogueFacade, same.Attackers);
    parameters.Defenders = ClientBattleUtils::FromBattleCharacters(CatalogueFacade, same.Defenders);
    parameters.ScoringRules = ScoringRulesThriftParser::Parse(same.ScoringRules);
    parameters.Achievements = {std::make_shared<Battle::ScoreBattleAchievement>("known", 5)};
    Facade.StartBattle(parameters, std::make_shared<Stage>(), EVadovGameMode::Zaph);
  };
  const auto wear = [](Client::TBattleCharacter& fighter) -> Client::TBattleGadgetSet& {
    fighter.Gadgets.emplace_back().SetId = "storm";
    return fighter.GadgetSets.emplace_back();
  };
  struct Case {
    const char* What;
    std::function<void(Client::TBattleParameters&)> Change;
    bool IsAnother;
  };
  const Case cases[] = {
      {"the same", [](auto&) {}, false},
      {"no behaviour", [](auto& reported) { reported.Defenders[0].Behavior = ""; }, false},
      {"no wounds", [](auto& reported) { reported.Defenders[0].LostHp = 0; }, false},
      {"no rules", [](auto& reported) { reported.ScoringRules.clear(); }, false},
      {"an attacker's behaviour", [](auto& reported) { reported.Attackers[0].Behavior = "brute"; }, false},
      {"wounds that the hero has healed since", [](auto& reported) { reported.Attackers[0].LostHp = 5; }, false},
      {"the stage's skill", [](auto& reported) { reported.AttackerInjectedSkills.emplace_back().InjectedSkill = "s"; },
       false},
      {"gadgets without their sets", [](auto& reported) { reported.Attackers[0].Gadgets.emplace_back().Stats[0] = 5; },
       false},
      {"gadgets that add nothing", [&](auto& reported) { wear(reported.Attackers[0]); }, false},
      {"a set's skill", [&](auto& reported) { wear(reported.Attackers[0]).ActivatedInjectableSkills = {"s"}; }, true},
      {"a set's boost", [&](auto& reported) { wear(reported.Defenders[0]).ActivatedStats[0] = 5; }, true},
      {"another behaviour", [](auto& reported) { reported.Defenders[0].Behavior = "coward"; }, true},
      {"a defender's wounds", [](auto& reported) { reported.Defenders[0].LostHp = 5; }, true},
      {"other points", [](auto& reported) { reported.ScoringRules[0].KnockOutScoringRule->Points = 20; }, true},
      {"another rule", [](auto& reported) { reported.ScoringRules[0].KnockOutScoringRule->Id = "other"; }, true},
      {"a stronger defender, no rules",
       [](auto& reported) {
         reported.Defenders[0].Level = 6;
         reported.ScoringRules.clear();
       },
       true},
      {"other points and achievements",
       [](auto& reported) {
         reported.ScoringRules[0].KnockOutScoringRule->Points = 20;
         reported.Achievements.emplace_back().ScoreBattleAchievement->Id = "told";
       },
       true},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.What);
    Facade.BeginBattle({}, build);
    App.Frames(3);
    Facade.BattleInstanceToUpdateSeed = MakeBattle();
    Client::TBattleParameters response = same;
    one.Change(response);
    Facade.HandleReply(response);
    App.Frames(3);
    EXPECT_EQ(Facade.ReadyForBattleStart, !one.IsAnother);
    const auto input = Game.PopData().Share<VadovMaestroInput>();
    EXPECT_EQ(input->ScoringRules[0]->Points(),
              response.ScoringRules.empty() ? 10 : int32_t(response.ScoringRules[0].KnockOutScoringRule->Points));
    EXPECT_EQ(input->BattleAchievements[0]->Id(), response.Achievements.empty() ? "known" : "told");
  }
}

TEST_F(BattleRoadTest, ErrorsOfAllModesWaitWhileTheSceneLoads) {
  struct Mode : BattleServiceBase {
    using BattleServiceBase::BattleServiceBase;
    bool IsQuiet = false;
    void Initialize() override {}
    void PauseErrorNotification() override { IsQuiet = true; }
    void ResumeErrorNotification() override { IsQuiet = false; }
  };
  Services.RegisterService<Mode>(Engine::MakeOwned<Mode>(Services));
  const auto mode = Services.Get<Mode>();
  Facade.StartBattle(PreBattleParameters(), std::make_shared<Stage>(), EVadovGameMode::Campaign);
  EXPECT_TRUE(mode->IsQuiet);
  Morvent::MessageRouter::RaiseMessage(SceneFinishedLoadMessage());
  EXPECT_FALSE(mode->IsQuiet);
}

// ---- The end

TEST_F(BattleRoadTest, EveryExitShowsTheLoadingScreen) {
  auto& ui = Morvent::UIManager::Instance();
  for (const char* state : {"HOME", "END"}) ui.RegisterState(0, state);
  ui.RegisterState(2, "LOADING_01");
  struct Case {
    std::function<void()> Leave;
    GameState State;
    std::string Command;
  };
  const Case cases[] = {
      {[&] { End.LeaveBattleToBeforeTeamSelection(); }, GameState::Home, "GoToBeforeTeamSelectionCommand"},
      {[&] { End.LeaveBattleToCollection(); }, GameState::Home, "COLLECTION"},
      {[&] { End.LeaveBattleAndChangeGameStateToHome({}); }, GameState::Home, ""},
      {[&] { End.LeaveBattleAndChangeGameState(GameState::AllianceWars); }, GameState::AllianceWars, ""}};
  System.SetCurrentStage(std::make_shared<Stage>());
  for (const Case& one : cases) {
    Game.RequestStateChange(GameState::Pranking);
    End.ShowEndMatch(*System.Stage());
    End.StartEndMatch();
    one.Leave();
    EXPECT_EQ(Game.CurrentState(), one.State);
    EXPECT_FALSE(End.IsOnEndMatch);
    EXPECT_EQ(ui.CurrentStates(), (std::vector<std::string>{"LOADING_01"})) << one.Command;
    EXPECT_NE(Queue.DumpQueue().find(one.Command), std::string::npos) << Queue.DumpQueue();
    Queue.RemoveAllCommandsOfType<BaseQueueCommand>();
    ui.DisableLayer(2);
  }
}

TEST_F(BattleRoadTest, TheEndScreenReceivesTheModesResponse) {
  const GIItemDropEntity::List drops{std::make_shared<GIItemDropEntity>("gold", 5)};
  System.OnEndMatchRequestResponseReceived.Add([this] { Received += "answered "; });
  auto stage = std::make_shared<Stage>();
  System.SetCurrentStage(stage);
  auto& ui = Morvent::UIManager::Instance();
  ui.RegisterState(0, "END");
  std::shared_ptr<Battle::BattleInstance> shown;  // the battle that the end screen can read as it opens
  ui.OnAfterViewStateChange.Add(
      [&](const auto&...) { shown = System.WaitingFinishedRequest ? System.LastBattle : nullptr; });
  for (const bool hasSurrendered : {false, true}) {
    ui.DisableLayer(0);
    Received.clear();
    RewardsListener finished;
    stage->OnBattleFinished = [&](const auto&, int32_t stars, bool hasWon, bool isSurrender, RewardsListener listener) {
      EXPECT_EQ(stars, 2);
      EXPECT_EQ(hasWon, !hasSurrendered);
      EXPECT_EQ(isSurrender, hasSurrendered);
      finished = std::move(listener);
    };
    EndMatchMessage message{.EndedBattleInstance = MakeBattle(), .Stars = 2, .WonBattle = true};
    message.IsSurrender = hasSurrendered;
    Morvent::MessageRouter::RaiseMessage(message);
    EXPECT_EQ(shown, message.EndedBattleInstance);
    EXPECT_TRUE(System.WaitingFinishedRequest);
    System.CallAfterResponse(
        [this] { Received += "at last "; });  // requested before the response, so the callback waits for it
    finished(drops);
    EXPECT_EQ(Received, "answered at last ");
    EXPECT_EQ(System.Rewards, drops);
    System.CallAfterResponse(
        [this] { Received += "at once "; });  // requested after the response, so the callback runs at once
    EXPECT_EQ(Received, "answered at last at once ");
  }
  stage->OnBattleFinished = {};
  for (const bool hasStarCrate : {false, true}) {
    stage->HasStarCrate = hasStarCrate;
    Morvent::MessageRouter::RaiseMessage(EndMatchMessage{.Stars = 3, .WonBattle = true});
    EXPECT_EQ(System.WonCrate, hasStarCrate);
  }
  System.AbandonRequest();
  EXPECT_FALSE(System.WaitingFinishedRequest);
  EXPECT_EQ(Game.CurrentState(), GameState::Home);
}

}  // namespace
}  // namespace Quib
