// The war of the Owls, ann and ben, against cat's Foxes: each in a game of his own, whatever the line does.
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Wars.h"
#include "protocol/war_queries.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsMessageProcessor.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/Characters/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/support/Member.h"
#include "tests/support/MemberGame.h"

namespace Quib {
namespace {

using Done = MemberGame::Done;

// ---- A member

MemberGame _game;
Engine::Ref<AllianceWarsServiceOnline> Calls() { return _game.Service<AllianceWarsServiceOnline>(); }
Engine::Ref<AllianceWarsPusherService> News() { return _game.Service<AllianceWarsPusherService>(); }

// Asks for the war and hands the news on to it.
struct Wars : AllianceWarsFacade {
  std::shared_ptr<AllianceWarsEventData> Event;
  Engine::Ref<WarNodeStateInfo> Viewed;
  bool IsOutdated = true;

  std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const override { return Event; }
  int64_t GetCurrentPhaseEndTimestamp() const override { return Event ? Event->GetCurrentPhaseEndTimestamp() : -1; }
  std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const override {
    return Event && Event->StateData() ? Event->StateData()->WarGroup : nullptr;
  }
  void SetViewingNode(WarNodeStateInfo& node, bool isViewing) override {
    Viewed = node;
    News()->SendUpdateDefenderScreenViewerMessage(Event->Identifier, "", node, isViewing);
  }
  void ResendLastNodeBusyState() override {
    if (Viewed && Viewed->BusyState()) SetViewingNode(*Viewed, true);
  }
  void EvaluatePhaseChanged() override { IsOutdated = true; }
  void UpdateWarLog(bool) override {}
  void UpdateAssignedNode(const std::string&) override {}

  void Refresh() {
    if (!std::exchange(IsOutdated, false)) return;
    Calls()->Evaluate(_game.Own()->AllianceId, Engine::Bind<&Wars::Take>(this), {},
                      Engine::Bind<&Wars::EvaluatePhaseChanged>(this));
  }
  void Take(const std::shared_ptr<AllianceWarsEventData>& event) {
    if (event->IsEnlistmentPhase()) {
      Event = event;
      return;
    }
    Calls()->GetWarStateData(event->Identifier, _game.Own()->AllianceId,
                             Engine::Bind(this,
                                          [this, event](const Client::TAllianceWarStateEntry* state, int64_t time) {
                                            if (state) event->SetStateData(*state, time);
                                            Event = event;
                                          }),
                             Engine::Bind<&Wars::EvaluatePhaseChanged>(this));
  }
};
Engine::Owned<Wars> _wars;

void Start(const std::string& name, const std::string& folder, const std::string& server) {
  _game.Start(name, folder, server);
  _wars = Engine::MakeOwned<Wars>();
  PlayedGame::Locator().RegisterSingleton<AllianceWarsFacade>(Engine::Ref<AllianceWarsFacade>(*_wars));
  PlayedGame::Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  News()->OnMessageReceived.Add([](const AllianceWarsMessage& message) {
    AllianceWarsMessageProcessor::ProcessMessage(*_wars, _wars->Event.get(), message);
  });
  News()->OnConnectionRefresh.Add([](const std::string&) { _wars->IsOutdated = true; });
}

std::string Listen(const std::string& answer) {
  News()->Start(Samples::ChannelOf(_game.Own()->AllianceId));
  return answer;
}

std::string Shown(const std::string& id, const std::string& defender, const std::string& attacker, int32_t defeats,
                  const std::string& teams) {
  return id + ": " + defender + " " + attacker + " " + std::to_string(defeats) + " [" + teams + "]; ";
}
std::string Shown(const WarMapStateInfo& map) {
  std::string shown;
  for (const auto& node : map.Nodes) {
    std::string teams;
    for (const auto& team : node->DefenderTeams) {
      for (const auto& one : team->GetCharacters()) teams += one->GameItem->Id() + std::to_string(one->Level()) + " ";
      teams += "| ";
    }
    shown += Shown(node->Id, node->Defender, node->AttackerId, node->NumberOfDefeats, teams);
  }
  return shown;
}
std::string Maps() {
  const auto war = _wars->GetWarGroupStateInfo();
  if (!war) return "";
  const auto enemy = war->GetEnemyMapData();
  return Shown(*war->GetPlayerMapData()) + (enemy ? Shown(*enemy) : "");
}

// Fights until the server has answered.
std::string Attack(const std::string& nodeId, const std::string& attacker) {
  std::string answer;
  auto stage = std::make_shared<AllianceWarsNodeStageInfo>();
  stage->OnBattleFinished = [&](const auto& battle, int32_t stars, bool, bool, RewardsListener finished) {
    Calls()->FinishNodeAttack(
        {.Instance = battle, .Stars = stars},
        [&, finished](const Client::TAllianceWarEndNodeAttackResponse& told, int64_t time) {
          _wars->GetWarGroupStateInfo()->GetEnemyMapData()->GetNode(nodeId)->Take(told.UpdatedNode, time);
          answer = told.PlayerScore > 0 ? "won" : "lost";
          finished({});
        },
        [&] { answer = "refused"; });
  };
  Calls()->StartNodeAttack(
      _wars->Event->Identifier, "war_group", nodeId, {attacker},
      [&](const Client::TBattleParameters& parameters) {
        PlayedGame::Locator().Resolve<BattleFacade>()->StartBattle(parameters, stage,
                                                                   Battle::EVadovGameMode::AllianceWars);
      },
      [&] { answer = "refused"; });
  _game.Until([&] { return !answer.empty(); }, 3000);
  return answer;
}

std::string Do(const std::string& command) {
  std::vector<std::string> words;
  std::istringstream text(command);
  for (std::string word; text >> word;) words.push_back(word);
  const std::string does = words[0], node = words.size() > 1 ? words[1] : "";
  if (does == "found") return Listen(_game.Found(node));
  if (does == "join") return Listen(_game.Join(node));
  const bool isKnown = _game.Until([frames = 0]() mutable {
    _wars->Refresh();
    return ++frames > 3 && _wars->Event && !_wars->IsOutdated;
  });
  if (!isKnown) return "no war";
  const std::string event = _wars->Event->Identifier, group = "war_group";
  const auto take = [&](const Client::TWarNodeState& state, int64_t time) {
    _wars->GetWarGroupStateInfo()->GetPlayerMapData()->GetNode(node)->Take(state, time);
  };
  if (does == "enlist") return _game.Ask([&](Done done, Done failed) { Calls()->Enlist(event, done, failed); });
  if (does == "place") {
    return _game.Ask([&](Done done, Done failed) {
      std::map<int32_t, std::vector<std::string>> teams;
      for (size_t i = 2; i < words.size(); ++i) teams[int32_t(i) - 1] = {words[i]};
      Calls()->AssignToNode(
          event, group, node, teams, [=](const auto& state, int64_t time) { take(state, time), done(); }, failed);
    });
  }
  if (does == "lock") {
    return _game.Ask([&](Done done, Done) {
      Calls()->UpdateNodeRestriction(event, group, node, ERoleInAlliance::Officer,
                                     [=](const auto& state, int64_t time) { take(state, time), done(); });
    });
  }
  if (does == "give") {
    return _game.Ask([&](Done done, Done failed) {
      Calls()->UpgradeAttackBuff(
          event, group, "buff_edge", std::stoi(node), [=](const auto&, int32_t) { done(); }, failed);
    });
  }
  if (does == "given") return std::to_string(_wars->Event->GetPlayerBuffCache()->GetAttackBuffById(node)->CurrentValue);
  if (does == "attack") return Attack(node, words[2]);
  if (does == "look") {
    _wars->GetWarGroupStateInfo()->GetPlayerMapData()->GetNode(node)->EnableBusyState();
    _game.Until([frames = 0]() mutable { return ++frames > 5; });
    return "done";
  }
  if (does == "viewer") {
    return "by " + _wars->GetWarGroupStateInfo()->GetPlayerMapData()->GetNode(node)->NodeBusyInfo.PlayerName;
  }
  if (does == "wait") {  // so many seconds, as fast as they go
    const double end = Engine::Time::UnscaledNow() + std::stod(node);
    _game.App->FramesUntil([end] { return Engine::Time::UnscaledNow() >= end; }, 10'000);
    return "done";
  }
  if (does == "claim") {
    return _game.Ask([&](Done done, Done failed) {
      Calls()->ClaimWarResultRewards(event, group, [=](const auto&) { done(); }, failed);
    });
  }
  if (does == "phase") return Engine::EnumName(_wars->Event->Phase);
  return does == "maps" ? Maps() : "what?";
}
[[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));

// ---- What the server has

std::string Saved(Samples::SampleServer& server, std::initializer_list<const char*> alliances) {
  auto world = server.World();
  std::string shown;
  for (const char* alliance : alliances) {
    for (const auto& [id, node] : world->Of<Samples::War>().Maps[alliance].BattleNodes) {
      std::string teams;
      for (const auto& [number, team] : node.DefenderTeams) {
        for (const auto& one : team) teams += one.Identifier + std::to_string(int32_t(one.Level)) + " ";
        teams += "| ";
      }
      shown += Shown(id, node.DefenderId, node.AttackerId, node.NumberOfDefeats, teams);
    }
  }
  return shown;
}
void BeginNextPhase(Samples::SampleServer& server) {
  auto world = server.World();
  Samples::BeginNextWarPhase(*world.operator->(), server.Channel, server.Time());
}
bool ComesTo(Member& member, const std::string& command, const std::string& answer) {
  for (int32_t i = 0; i < 200; ++i) {
    if (member.Do(command) == answer) return true;
  }
  return false;
}

TEST(WarTest, AllSeeTheSameWarWhateverTheLineDoes) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben"), cat(server, "cat");
  EXPECT_EQ(ann.Do("found Owls") + ben.Do("join Owls") + cat.Do("found Foxes"), "donedonedone");
  EXPECT_EQ(ben.Do("enlist"), "refused");  // a mere member
  EXPECT_EQ(ann.Do("enlist") + cat.Do("enlist"), "donedone");

  server.Channel.Spoil({.Lost = 5, .Doubled = 7, .Held = 3});
  EXPECT_EQ(ann.Do("place keep chief judge"), "done");
  EXPECT_EQ(ben.Do("place keep chief"), "refused");
  EXPECT_EQ(ann.Do("lock gate"), "done");
  EXPECT_EQ(ben.Do("place gate chief"), "refused");
  EXPECT_EQ(cat.Do("place gate mend wall"), "done");
  EXPECT_EQ(ben.Do("give 120") + ann.Do("give 30"), "donedone");
  server.Channel.Cut();
  BeginNextPhase(server);
  EXPECT_TRUE(ComesTo(ben, "phase", "Invasion1") && ComesTo(ann, "phase", "Invasion1"));
  EXPECT_EQ(ben.Do("attack gate chief"), "won");
  EXPECT_EQ(ben.Do("attack gate chief"), "refused");     // he has fought already
  EXPECT_EQ(ann.Do("attack harbour judge"), "refused");  // nobody defends it
  server.Channel.Spoil({});
  server.Channel.Cut();
  EXPECT_TRUE(ComesTo(ann, "maps", Saved(server, {"Owls", "Foxes"})));
  EXPECT_TRUE(ComesTo(ben, "maps", Saved(server, {"Owls", "Foxes"})));
  EXPECT_TRUE(ComesTo(cat, "maps", Saved(server, {"Foxes", "Owls"})));
  EXPECT_TRUE(ComesTo(ann, "given buff_edge", "150"));

  for (int32_t i = 0; i < 3; ++i) BeginNextPhase(server);
  EXPECT_EQ(ann.Do("claim"), "done");
  EXPECT_EQ(ann.Do("claim"), "refused");
}

TEST(WarTest, WhoIsGoneLooksAtNothing) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben");
  ann.Do("found Owls"), ben.Do("join Owls"), ann.Do("enlist");
  server.World()->Of<Samples::War>().Alliances.push_back("Foxes");
  BeginNextPhase(server);
  EXPECT_TRUE(ComesTo(ann, "phase", "Preparation") && ComesTo(ben, "phase", "Preparation"));
  EXPECT_EQ(ben.Do("look gate"), "done");
  EXPECT_TRUE(ComesTo(ann, "viewer gate", "by ben"));
  ben.Kill();
  ann.Do("wait 35");
  EXPECT_EQ(ann.Do("viewer gate"), "by ");
}

}  // namespace
}  // namespace Quib
