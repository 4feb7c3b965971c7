// A war between the Owls, who are ann and ben, and cat's Bears. Each player has their own game, and connections fail at
// random.
#include <random>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/server/Wars.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/saved_teams.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/NodeViewModel.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/support/Member.h"
#include "tests/support/MemberGame.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Done = MemberGame::Done;

// ---- A member

MemberGame _game;
bool _isRefused = false;  // the game has reported a failure
Engine::Ref<AllianceWarsFacade> Wars() { return PlayedGame::Locator().Resolve<AllianceWarsFacade>(); }

void Start(const std::string& folder, const std::string& server) {
  _game.Start(folder, server);
  PlayedGame::Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([](const auto&) { _isRefused = true; });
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
      for (const auto& character : team->GetCharacters())
        teams += character->GameItem->Id() + std::to_string(character->Level()) + " ";
      teams += "| ";
    }
    shown += Shown(node->Id, node->Defender, node->AttackerId, node->NumberOfDefeats, teams);
  }
  return shown;
}
std::string Maps() {
  const auto war = Wars()->GetWarGroupStateInfo();
  if (!war) return "";
  const auto enemy = war->GetEnemyMapData();
  return Shown(*war->GetPlayerMapData()) + (enemy ? Shown(*enemy) : "");
}

// Returns what this member sees on the nodes of the visible map.
std::string Signs() {
  const auto controller = AllianceWarsStateController::GetInstance();
  const auto map = controller ? controller->Owner().FindBelow<WarMapLoader>() : nullptr;
  if (!map || !map->IsLoaded()) return "no map";
  std::string signs;
  for (const auto& place : Wars()->GetWarMapConfig()->Nodes) {
    const auto node = map->GetNode(place->Id);
    const auto sign = node->Owner().FindBelow<NodeViewModel>(true);
    signs += place->Id + ": ";
    if (sign->AnimateDefeatedIn) signs += "fallen";
    if (sign->ShowUnderAttackIcon) signs += "attacked";
    const auto left = std::lround(sign->HealthFill.Value() * float(place->TotalDefeatsPerNode()));
    if (sign->ShowTopLabel) signs += sign->TopLabel.Value() + " " + std::to_string(left);
    signs += "; ";
  }
  return signs;
}

// Goes home, and opens the war from there.
std::string Enter() {
  PlayedGame::Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
  _game.GoHome();
  _game.Until([] { return !AllianceWarsStateController::GetInstance(); });  // the town must be loaded first
  Wars()->OpenScene({});
  return _game.Until([] { return Signs() != "no map"; }) ? "done" : Signs() + _game.Texts();
}

// A failure that the game shows counts as a refusal.
std::string SendRequest(const std::function<void(Done done)>& call) {
  bool isDone = false;
  _isRefused = false;
  call([&] { isDone = true; });
  _game.Until([&] { return isDone || _isRefused; });
  return isDone ? "done" : "refused";
}

// Fights a battle and returns to the war.
std::string Attack(const std::string& nodeId, const std::string& attacker) {
  const auto map = [] {
    const auto war = Wars()->GetWarGroupStateInfo();
    return war ? war->GetEnemyMapData() : nullptr;
  };
  _game.Until([&] { return map() != nullptr; }, 100);  // the invasion may have just begun
  const auto node = map() ? map()->GetNode(nodeId) : nullptr;
  if (!node || node->GetCurrentState() != ENodeState::AvailableToAttack) return "closed";
  const auto end = PlayedGame::Locator().Resolve<EndMatchSystem>();
  ModePlayer::Stage = nodeId;
  ModePlayer::Team = {attacker};
  _isRefused = false;
  ModePlayer::Begin("war");
  bool isOver = false;
  int32_t framesAlone = 0;  // a character who has already fought can't be selected, so the team stays empty
  const auto isRefused = [&] {
    const auto& team = *PlayedGame::Locator().Resolve<TeamSelectionFacade>()->GetPlayerTeam();
    framesAlone = PlayedGame::Shows("SET_ATTACKERS") && team.GetNumberOfCharacters() == 0 ? framesAlone + 1 : 0;
    return _isRefused |= framesAlone > 10;
  };
  _game.Until([&] { return isRefused() || std::exchange(isOver, end->WaitingFinishedRequest) != isOver; }, 3000);
  _game.Until([&] { return isRefused() || !end->WaitingFinishedRequest; });
  if (_isRefused) return "refused";
  Wars()->LeaveBattleToAllianceWars();
  return end->IsVictory ? "won" : "lost";
}

// Joins the alliance, or leaves the current one if the id is "". Does it through the facade, like the screens.
std::string Move(const std::string& allianceId) {
  const auto alliances = PlayedGame::Locator().Resolve<AllianceFacade>();
  allianceId.empty() ? alliances->LeaveDisbandAlliance({}) : alliances->JoinAlliance(allianceId, {}, {});
  return _game.Until([&] { return alliances->GetCurrentAllianceId() == allianceId; }, 100) ? "done" : "refused";
}

std::string Do(const std::string& command) {
  std::vector<std::string> words;
  std::istringstream text(command);
  for (std::string word; text >> word;) words.push_back(word);
  const std::string does = words[0], id = words.size() > 1 ? words[1] : "";
  if (does == "create") return _game.CreateAlliance(id);
  if (does == "join") return _game.Join(id);
  if (does == "move") return Move(id);
  const auto wars = Wars();
  if (!_game.Until([&, frames = 0]() mutable { return ++frames > 3 && wars->GetCurrentEventData(); })) return "no war";
  if (does == "phase") return Engine::EnumName(wars->GetWarPhase());
  if (does == "maps") return Maps();
  if (does == "enter") return Enter();
  if (does == "signs") return Signs();
  if (does == "enlist") return SendRequest([&](Done done) { wars->Enlist(done, {}); });
  if (does == "claim")
    return SendRequest([&](Done done) { wars->ClaimWarResultRewards([=](const auto&) { done(); }, {}); });
  if (does == "give")
    return SendRequest([&](Done done) { wars->UpgradeAttackNodeBuff("buff_edge", std::stoi(id), done, {}); });
  if (does == "given") {
    return std::to_string(wars->GetCurrentEventData()->GetPlayerBuffCache()->GetAttackBuffById(id)->CurrentValue);
  }
  if (does == "attack") return Attack(id, words[2]);
  if (does == "ask") return MemberGame::Service<AllianceWarsPusherService>()->RequestForceUpdate(), "done";
  if (does == "wait") {  // lets that many seconds pass in the game, without waiting for them
    const double end = Engine::Time::UnscaledNow() + std::stod(id);
    _game.App->FramesUntil([end] { return Engine::Time::UnscaledNow() >= end; }, 10'000);
    return "done";
  }

  const auto map = wars->GetMapData("");
  const auto node = map ? map->GetNode(id) : nullptr;
  if (!node) return "no node";
  if (does == "place") {
    return SendRequest([&](Done done) {
      AllianceWarsFacade::Teams teams;
      for (size_t i = 2; i < words.size(); ++i) {
        Client::TPlayerTeam team;
        team.CharacterIds = {words[i]};
        teams.push_back(std::make_shared<Team>(team));
      }
      wars->AssignToNode(id, teams, done);
    });
  }
  if (does == "remove") return SendRequest([&](Done done) { wars->RemoveNodeDefenders(id, node->Defender, done); });
  if (does == "reorder") return SendRequest([&](Done done) { wars->ReorderToNode(id, {{1, 2}, {2, 1}}, done); });
  if (does == "unlock" || does == "lock") {
    const ERoleInAlliance lowest = does == "lock" ? node->Config->MinimumRole : ERoleInAlliance::Member;
    _isRefused = false;
    does == "lock" ? wars->LockNode(*node) : wars->UnlockNode(*node);
    _game.Until([&] { return _isRefused || wars->GetMapData("")->GetNode(id)->MinimumDefenderLevel == lowest; });
    return _isRefused ? "refused" : "done";
  }
  if (does == "look") {
    node->EnableBusyState();
    _game.Until([frames = 0]() mutable { return ++frames > 5; });
    return "done";
  }
  return does == "viewer" ? "by " + node->NodeBusyInfo.PlayerName : "what?";
}
[[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));

// ---- The server's data

std::string Saved(Samples::SampleServer& server, std::initializer_list<const char*> alliances) {
  auto world = server.World();
  std::string shown;
  for (const char* alliance : alliances) {
    for (const auto& [id, node] : world->Of<Samples::War>().Maps[alliance].BattleNodes) {
      std::string teams;
      for (const auto& [number, team] : node.DefenderTeams) {
        for (const auto& character : team)
          teams += character.Identifier + std::to_string(int32_t(character.Level)) + " ";
        teams += "| ";
      }
      shown += Shown(id, node.DefenderId, node.AttackerId, node.NumberOfDefeats, teams);
    }
  }
  return shown;
}
// Returns the opponent in the current invasion.
std::string EnemyOf(Samples::SampleServer& server, const std::string& allianceId) {
  std::string enemy;
  const auto war = server.World().Of<Samples::War>();
  for (const auto& pair : war->Invasions) {
    if (pair.AllianceA == allianceId) enemy = pair.AllianceB;
    if (pair.AllianceB == allianceId) enemy = pair.AllianceA;
  }
  return enemy;
}
void BeginNextPhase(Samples::SampleServer& server) {
  auto world = server.World();
  Samples::BeginNextWarPhase(*world.operator->(), server.Channel, server.Time());
}
// Returns what members see on that alliance's map during an invasion.
std::string SignsOf(Samples::SampleServer& server, const std::string& allianceId) {
  auto world = server.World();
  auto& war = world->Of<Samples::War>();
  std::string signs;
  for (const auto& place : war.Offered.AllianceWarConfig->WarMap->WarNodesList) {
    const auto& node = war.Maps[allianceId].BattleNodes[place.Id];
    const int32_t left = place.WarNodeType->Hp * place.WarNodeType->AllowedDefeats - node.NumberOfDefeats;
    const bool hasFallen = node.DefenderId.empty() || left <= 0;
    signs += std::string(place.Id) + ": ";
    signs += hasFallen                  ? "fallen"
             : !node.AttackerId.empty() ? "attacked"
                                        : world->Players.at(node.DefenderId).Name + " " + std::to_string(left);
    signs += "; ";
  }
  return signs;
}
bool ComesTo(Member& member, const std::string& command, const std::string& response) {
  for (int32_t i = 0; i < 200; ++i) {
    if (member.Do(command) == response) return true;
  }
  return false;
}

TEST(WarTest, AllMembersSeeTheSameWarDespiteConnectionErrors) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben"), cat(server, "cat");
  EXPECT_EQ(ann.Do("create Owls") + ben.Do("join Owls") + cat.Do("create Bears"), "donedonedone");
  EXPECT_EQ(ben.Do("enlist"), "refused");  // only officers may enlist
  EXPECT_EQ(ann.Do("enlist") + cat.Do("enlist"), "donedone");
  BeginNextPhase(server);
  for (Member* member : {&ann, &ben, &cat}) EXPECT_TRUE(ComesTo(*member, "phase", "Preparation"));

  server.Channel.SetFaults({.Lost = 5, .Doubled = 7, .Held = 3});
  EXPECT_EQ(ann.Do("place keep chief judge"), "done");
  EXPECT_EQ(ben.Do("place keep chief"), "refused");
  EXPECT_EQ(ann.Do("unlock harbour") + ann.Do("lock harbour"), "donedone");
  EXPECT_EQ(ben.Do("place harbour chief"), "refused");
  EXPECT_EQ(cat.Do("place gate mend wall"), "done");
  EXPECT_EQ(ben.Do("give 120") + ann.Do("give 30"), "donedone");
  server.Channel.Cut();
  BeginNextPhase(server);
  EXPECT_TRUE(ComesTo(ben, "phase", "Invasion1") && ComesTo(ann, "phase", "Invasion1"));
  EXPECT_EQ(ben.Do("attack gate chief"), "won");
  EXPECT_EQ(ben.Do("attack gate chief"), "refused");    // chief has already fought
  EXPECT_EQ(ann.Do("attack harbour judge"), "closed");  // nobody defends the harbour
  server.Channel.SetFaults({});
  EXPECT_EQ(cat.Do("give 200"), "done");
  server.Channel.Cut();
  EXPECT_TRUE(ComesTo(ann, "maps", Saved(server, {"Owls", "Bears"})));
  EXPECT_TRUE(ComesTo(ben, "maps", Saved(server, {"Owls", "Bears"})));
  EXPECT_TRUE(ComesTo(cat, "maps", Saved(server, {"Bears", "Owls"})));
  EXPECT_TRUE(ComesTo(ann, "given buff_edge", "150"));  // the sum of all Owls
  EXPECT_TRUE(ComesTo(cat, "given buff_edge", "200"));

  for (int32_t i = 0; i < 3; ++i) BeginNextPhase(server);
  EXPECT_TRUE(ComesTo(ann, "phase", "Celebration"));
  EXPECT_EQ(ann.Do("claim"), "done");
  EXPECT_EQ(ann.Do("claim"), "refused");
}

// Whatever the members do and whatever errors occur, at the end all must see the same.
TEST(WarTest, AfterRandomWarsAllMembersSeeTheSameMaps) {
  ForEachLife(1, 100, [](uint32_t seed) {
    std::mt19937 random(seed);
    const auto oneOf = [&](std::initializer_list<const char*> words) {
      return std::string(words.begin()[random() % words.size()]);
    };
    Samples::SampleServer server;
    Member ann(server, "ann"), ben(server, "ben"), cat(server, "cat");
    Member* members[] = {&ann, &ben, &cat};
    ann.Do("create Owls"), ben.Do("join Owls"), cat.Do("create Bears"), ann.Do("enlist"), cat.Do("enlist");
    BeginNextPhase(server);
    for (Member* member : members) {
      ComesTo(*member, "phase", "Preparation");
      EXPECT_EQ(member->Do("enter"), "done");
    }
    ann.Do("place keep chief judge"), cat.Do("place gate mend wall");
    std::string story;
    bool isBenThere = true;
    for (int32_t step = 0; step < 24; ++step) {
      const std::string node = oneOf({"keep", "gate", "harbour"}), fighter = oneOf({"chief", "judge", "mend"});
      const std::string command = step < 12 ? oneOf({"place", "place", "remove", "reorder", "unlock", "lock", "look"})
                                            : oneOf({"attack", "attack", "give", "look"});
      const size_t who = random() % 3;
      story += std::to_string(who) + " " + command + " " + node + " " + fighter + ": ";
      if (random() % 3 == 0) server.Channel.SetFaults({.Lost = 3, .Doubled = 4, .Held = 2});
      if (random() % 4 == 0) server.Channel.Cut();
      if (random() % 4 == 0) server.InjectFault("/alliancewar/", Engine::EnumValues<Samples::Fault>()[random() % 2]);
      if (random() % 3 == 0) {  // realtime messages overtake responses
        server.DelayResponses(oneOf({"/alliancewar/evaluate", "/alliancewar/getstate", "/alliancewar/assignTeamOnNode",
                                     "/alliancewar/startNodeAttack", "/battle/finish"}),
                              int32_t(random() % 300));
      }
      if (step == 12 || step == 18) BeginNextPhase(server);
      if (who == 1 && (!isBenThere || random() % 6 == 0)) {
        if (ben.Do(isBenThere ? "move" : "move Owls") == "done") isBenThere = !isBenThere;
        continue;
      }
      story += members[who]->Do(command == "give" ? "give 10" : command + " " + node + " " + fighter + " wall") + "; ";
    }
    server.ClearFaults();
    if (!isBenThere) ben.Do("move Owls");
    server.Channel.SetFaults({});
    server.Channel.Cut();
    for (Member* member : members) {
      const char* own = member == &cat ? "Bears" : "Owls";
      const auto saved = [&] {  // requested each time, because an attack may only end now
        const int32_t given = server.World()->Of<Samples::War>().Maps[own].AttackBuffsCoinDonation["buff_edge"];
        return std::to_string(given) + " " + Saved(server, {own, EnemyOf(server, own).c_str()});
      };
      const auto seen = [&] { return member->Do("given buff_edge") + " " + member->Do("maps"); };
      int32_t looks = 0;
      while (seen() != saved() && looks < 200) ++looks;
      ASSERT_LT(looks, 200) << story << "\n" << saved() << "\n" << seen();
      // The member may be at home, or in a battle that never ends.
      if (member->Do("signs") == "no map") EXPECT_EQ(member->Do("enter"), "done");
      EXPECT_TRUE(ComesTo(*member, "signs", SignsOf(server, EnemyOf(server, own))))
          << own << " " << story << "\n"
          << SignsOf(server, EnemyOf(server, own)) << "\n"
          << member->Do("signs");
    }
  });
}

TEST(WarTest, ADisconnectedMemberIsNotShownAsAViewer) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben");
  ann.Do("create Owls"), ben.Do("join Owls"), ann.Do("enlist");
  server.World()->Of<Samples::War>().Alliances.push_back("Foxes");
  BeginNextPhase(server);
  EXPECT_TRUE(ComesTo(ann, "phase", "Preparation") && ComesTo(ben, "phase", "Preparation"));
  EXPECT_EQ(ben.Do("look gate"), "done");
  bool isSeen = false;  // ann asks once she is subscribed; ben's game only answers while its frames run
  for (int32_t i = 0; i < 200 && !isSeen; ++i) ben.Do("phase"), isSeen = ann.Do("viewer gate") == "by ben";
  EXPECT_TRUE(isSeen);
  ann.Do("wait 6"), ann.Do("ask"), ben.Do("wait 3"), ann.Do("wait 1");  // ben still has the gate open
  ben.Kill();
  ann.Do("wait 3"), ann.Do("ask"), ann.Do("wait 32");
  EXPECT_EQ(ann.Do("viewer gate"), "by ");
}

}  // namespace
}  // namespace Quib
