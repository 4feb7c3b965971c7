// The popups of nodes, and the war's log, by taps.
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "source/Features/AllianceWars/Nodes/AllianceWarsManageNodeTeamsPopupViewModel.h"
#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogViewModel.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/TeamManageContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

struct NodePopupTest : PlayedWar {
  int32_t _given = 0;
  using Controller = AllianceWarsStateController;

  static Engine::Ref<WarNodeStateInfo> Own(const std::string& id) { return Wars()->GetMapData("")->GetNode(id); }
  static Engine::Ref<WarMapLoader> Map() {
    const auto controller = Controller::GetInstance();
    return controller ? controller->Owner().FindBelow<WarMapLoader>() : nullptr;
  }
  bool Enter(const std::string& screen) {
    Wars()->OpenScene({});
    if (!WaitInRealTime([&] { return Map() && Map()->IsLoaded() && !Shows("LOADING_01"); })) return false;
    Morvent::UIManager::Instance().ChangeState(screen);
    return App->FramesUntil([&] { return CanSee(screen); });
  }
  bool Prepare() {
    if (!Join()) return false;
    Samples::EnlistOthers(*Server.World());
    Wars()->Enlist({}, {});
    return WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }) &&
           Enter("ALLIANCE_WARS_PREPARATION");
  }
  void Open(const std::string& node) {
    Map()->GetNode(node)->OnNodeClick();
    Wait();
  }
  // Adds a team that consists of this character.
  void Place(const std::string& character) {
    Tap("New team");
    Wait();
    Choose(character);
  }
  void Choose(const std::string& character) {
    const auto selection = Locator().Resolve<TeamSelectionFacade>();
    selection->RemoveAllCharacters(true);
    selection->SelectCharacter(0, Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(character));
    Wait();
    Tap("DEFEND");
    Wait();
    Tap("Defend");  // although the team isn't full
    Wait();
  }
  static std::string TeamsOn(const std::string& node) {
    std::string teams;
    for (const auto& team : Own(node)->DefenderTeams) teams += team->GetCharacterIds(false, true).at(0) + " ";
    return teams;
  }
  // Adds donations to the log, each larger than the last.
  void Note(int32_t count) {
    const auto war = Server.World().Of<Samples::War>();
    for (int32_t i = 0; i < count; ++i) {
      auto& gift = *war->Log.emplace(war->Log.begin());
      gift.LogType = int32_t(EAllianceWarEntryType::PlayerDonation);
      gift.AllianceId = "Owls";
      gift.PlayerId = AccountSystem::Instance().Owner();
      gift.Donation = ++_given;
      gift.Date = Server.Time() - 100'000 + _given;
    }
  }
};

// A link or an error may lead home from anywhere. A popup that stayed open would prevent others from appearing there.
TEST_F(NodePopupTest, AnOpenPopupClosesWithTheMap) {
  ASSERT_TRUE(Prepare());
  Open("forge");
  ASSERT_TRUE(Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP"));
  Morvent::UIManager::Instance().ChangeState("HOME");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome() && !Shows("LOADING_01"); }, 3000)) << Texts();
  EXPECT_FALSE(Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP"));
}

TEST_F(NodePopupTest, TeamsCanBePlacedReorderedAndSaved) {
  ASSERT_TRUE(Prepare());
  Open("forge");
  Place("chief");
  const auto before = Own("forge");
  Wars()->Evaluate({}, {}, true);  // as after a lost connection: the player's unsaved teams stay
  ASSERT_TRUE(WaitInRealTime([&] { return Own("forge") != before; }));
  Place("mend");
  Place("wall");
  EXPECT_EQ(TeamsOn("forge"), "chief mend wall ");

  Server.InjectFault("/alliancewar/assignTeamOnNode", Samples::Fault::Refused, 1);
  Tap("Save");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("OK"); }));
  Tap("OK");
  Wait();
  Open("forge");
  Tap("Save");  // the refusal has locked and lost nothing
  ASSERT_TRUE(WaitInRealTime([] { return !Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP"); }));
  EXPECT_EQ(Own("forge")->DirtyActionsFlags, EDirtyActionsFlags::None);

  Open("forge");
  for (int32_t move = 0; move < 2; ++move) {  // moves the first team to the end, in two steps
    Tap("Edit");
    Wait();
    const auto& teams = Own("forge")->DefenderTeams;
    const auto chief = std::ranges::find(teams, "chief", [](const auto& team) { return team->CharacterIds.at(0); });
    const auto context = Engine::Scenes::FindAll<AllianceWarsManageNodeTeamsPopupViewModel>().at(0)->TeamsList.Value();
    context.Elements.As<std::vector<TeamManageContext>>()->at(size_t(move)).OnReorderCallback(*chief, false);
    Wait();
    Tap("OK");
    Wait();
  }
  EXPECT_EQ(TeamsOn("forge"), "mend wall chief ") << Texts();
  Tap("Save");
  ASSERT_TRUE(WaitInRealTime([] { return !Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP"); }));
  EXPECT_EQ(Server.Count("/alliancewar/reorderTeams"), 1);
  EXPECT_EQ(TeamsOn("forge"), "mend wall chief ");  // now from the server's response

  Open("keep");  // is unoccupied
  EXPECT_TRUE(CanRead("You're already defending another building.")) << Texts();
  PressBackKey();
  Wait();
  ASSERT_TRUE(CanSee("ALLIANCE_WARS_PREPARATION")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 3000))
      << "one press of the back key must lead home: " << Texts();
}

TEST_F(NodePopupTest, ANodeTakenByAnotherMemberStaysTheirs) {
  ASSERT_TRUE(Prepare());
  Open("forge");
  Tap("New team");
  Wait();
  {
    const auto war = Server.World().Of<Samples::War>();
    Client::TWarNodeState& forge = war->Maps["Owls"].BattleNodes["forge"];
    forge.DefenderId = "eve";
    forge.DefenderTeams[1].emplace_back().Identifier = "judge";
  }
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([] { return Own("forge")->Defender == "eve"; }));
  Choose("chief");
  EXPECT_EQ(TeamsOn("forge"), "judge ");
  EXPECT_EQ(Own("forge")->DirtyActionsFlags, EDirtyActionsFlags::None);
  EXPECT_FALSE(Own("forge")->BusyState()) << "the node must not stay reserved for the player";
  EXPECT_TRUE(Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP") && !CanRead("New team")) << Texts();
}

TEST_F(NodePopupTest, TheInvasionOpensDuringTheSelectionOfDefenders) {
  ASSERT_TRUE(Prepare());
  Open("forge");
  Tap("New team");
  Wait();
  ASSERT_TRUE(Shows("SET_DEFENDERS"));
  BeginNextPhase();
  EXPECT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_WARS_INVASION"); })) << Texts();
  Wait(1);
  EXPECT_TRUE(CanSee("ALLIANCE_WARS_INVASION")) << Texts();
}

TEST_F(NodePopupTest, APlacedTeamCanBeRemoved) {
  ASSERT_TRUE(Prepare());
  for (const bool isSaved : {false, true}) {
    Open("keep");
    Place("chief");
    if (isSaved) {
      Tap("Save");
      ASSERT_TRUE(WaitInRealTime([] { return !Shows("ALLIANCE_WARS_PLAYER_NODE_POPUP"); }));
      Open("keep");
    }
    Tap("Remove");
    Wait();
    ASSERT_TRUE(CanSee("ALLIANCE_WARS_GENERIC_POPUP") && CanRead("Robin")) << Texts();
    Tap("Remove");
    EXPECT_TRUE(WaitInRealTime([] { return !Own("keep")->IsAssigned(); }));
    Morvent::UIManager::Instance().DisableLayer(1);
    Wait();
  }
  EXPECT_EQ(Server.Count("/alliancewar/removeTeamOnNode"), 1);
}

TEST_F(NodePopupTest, ABuildingCanBeUnlockedAndLockedAgain) {
  ASSERT_TRUE(Prepare());
  Open("forge");
  for (const char* next : {"Unlock", "Lock", "Unlock"}) {
    ASSERT_TRUE(WaitInRealTime([&] { return CanSee("ALLIANCE_WARS_PLAYER_NODE_POPUP") && CanRead(next); })) << Texts();
    Tap(next);
    Wait();
    ASSERT_TRUE(CanSee("ALLIANCE_WARS_GENERIC_POPUP")) << Texts();
    Tap(next);
  }
}

// Whatever the player does with the teams, and whatever happens to the connection, nothing may stay blocked, and
// everything that the player hasn't changed must match the server.
TEST_F(NodePopupTest, RandomTapsBlockNothingAndKeepUnchangedTeams) {
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    if (!Owls()->IsPlayerInAlliance()) ASSERT_TRUE(Prepare());
    for (int32_t step = 0; step < 100; ++step) {
      if (State() == GameState::Home) {
        Server.ClearFaults();
        ASSERT_TRUE(GoHome() && Enter("ALLIANCE_WARS_PREPARATION")) << story << ": " << Texts();
      }
      if (CanSee("ALLIANCE_WARS_PREPARATION") && Map()) {
        const char* nodes[] = {"keep", "forge", "gate"};
        const std::string node = nodes[random() % 3];
        story += "; " + node;
        Open(node);
      }
      story += TapAnything(random,
                           {"New team", "New team", "Save",   "Save",   "Edit",   "Remove",     "Lock",       "Unlock",
                            "Up",       "Down",     "Delete", "Robin",  "Clear",  "Add a hero", "Add a hero", "Chief",
                            "Wall",     "Judge",    "DEFEND", "DEFEND", "Defend", "Log",        "Close",      "OK"});
      if (random() % 10 == 0) {
        const auto fault = Samples::Fault(random() % 6);
        Server.InjectFault("/alliancewar/", fault), story += ", " + Engine::EnumName(fault);
      }
      if (!The<AllianceWarsFacade>()) {  // some failures restart the game
        Server.ClearFaults();
        ASSERT_TRUE(GoHome()) << story;
        ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; })) << story;
      }
      if (random() % 12 == 0) Wars()->Evaluate({}, {}, true), story += ", reloaded";
      Wait(float(random() % 8) / 10);
    }
    Server.ClearFaults();
    for (int32_t i = 0; i < 10 && Shows("SET_DEFENDERS"); ++i) CanTap("OK") ? Tap("OK") : PressBackKey(), Wait(1);
    ASSERT_TRUE(GoHome()) << story << ": " << Texts();
    Wars()->Evaluate({}, {}, true);
    const auto isTrue = [this] {
      const auto war = Server.World().Of<Samples::War>();
      return std::ranges::all_of(Wars()->GetMapData("")->Nodes, [&](const auto& node) {
        const auto& saved = war->Maps["Owls"].BattleNodes[node->Id];
        return node->DirtyActionsFlags != EDirtyActionsFlags::None ||
               (node->Defender == std::string(saved.DefenderId) &&
                node->DefenderTeams.size() == saved.DefenderTeams.size());
      });
    };
    EXPECT_TRUE(WaitInRealTime(isTrue)) << story;
  });
}

TEST_F(NodePopupTest, AnEnemysNodeIsAttacked) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
  Open("gate");
  EXPECT_TRUE(CanRead("Attack"));
  Tap("Attack");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("SET_ATTACKERS"); })) << Texts();
}

TEST_F(NodePopupTest, TheLogListsEachActionOnceNewestFirst) {
  ASSERT_TRUE(GoToWar());
  Note(50);
  ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
  Tap("Log");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("donated 50 war coins"); }));
  const auto log = Engine::Scenes::FindAll<AllianceWarsWarLogViewModel>().at(0);
  const auto drag = [&] {
    Swipe({640, 200}, {640, 560});
    App->Frames(20);
    return log->WarLogs.Value().size();
  };
  for (int32_t i = 0; i < 10 && drag() < 40; ++i) continue;
  Note(1);
  {
    const auto war = Server.World().Of<Samples::War>();
    war->Log[0].Date = war->Log[1].Date;  // in the same millisecond as the newest known entry
  }
  Wars()->UpdateWarLog();  // as realtime messages do
  ASSERT_TRUE(App->FramesUntil([&] { return log->WarLogs.Value().size() == 41; }));
  for (int32_t i = 0; i < 30 && !CanRead("donated 1 war coins"); ++i) drag();
  EXPECT_TRUE(CanRead("donated 1 war coins")) << Texts();
  int64_t next = 51;
  for (const auto& line : log->WarLogs.Value()) {
    EXPECT_EQ(line->Message, "donated " + std::to_string(next--) + " war coins\n");
  }
  EXPECT_EQ(next, 0);
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("ALLIANCE_WARS_INVASION"));
}

}  // namespace
}  // namespace Quib
