// The player's saved teams, with a server that may refuse requests, lose responses or return outdated data.
#include <random>

#include "app/samples/server/Inventory.h"
#include "app/samples/server/Teams.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Account/LastUsedTeams.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;
using ContextType = ECreateTeamSelectionContextType;

struct SavedTeamsTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    WaitForResponses();
  }
  static Engine::Ref<TeamTabsFacade> Tabs() { return Locator().Resolve<TeamTabsFacade>(); }
  static void Choose(const std::vector<std::string>& ids) {
    Tabs()->BuildCreationContext(nullptr, ContextType::Create);
    const auto characters = Locator().Resolve<CharacterFacade>();
    for (size_t slot = 0; slot < ids.size(); ++slot) {
      if (ids[slot].empty()) continue;
      Tabs()->GetPlayerTeam()->PutCharacterInSlot(int32_t(slot),
                                                  characters->GetCharacterByGameItemId(ids[slot])->GetAttributes());
    }
  }
  std::string Save(const std::vector<std::string>& ids) {  // "saved" or "failed"
    Choose(ids);
    std::string reported;
    Tabs()->CreateAndSaveTeam([&reported] { reported += "saved"; }, [&reported] { reported += "failed"; });
    App->FramesUntil([&reported] { return !reported.empty(); }, 1000);
    WaitForResponses();
    return reported;
  }
  auto TheServers() { return Server.Player().Of<Samples::SavedTeams>(); }
  static std::string Reported(const Team& team) { return team.Name + " " + std::to_string(team.Priority) + ", "; }
  static std::string OwnTeams() {
    std::string names;
    for (const auto& team : Tabs()->PlayerTeams()) names += Reported(*team);
    return names;
  }
  std::string ServersNames() {
    std::vector<std::pair<int8_t, std::string>> teams;
    for (const auto saved = TheServers(); const auto& team : saved->All) teams.emplace_back(team.Priority, team.Name);
    std::ranges::sort(teams);
    std::string names;
    for (const auto& [place, name] : teams) names += name + " " + std::to_string(place) + ", ";
    return names;
  }
};

TEST_F(SavedTeamsTest, ATeamCanBeSavedEditedMovedAndDeleted) {
  EXPECT_EQ(Tabs()->AvailableTeamSlotsAmount(), 3);
  EXPECT_TRUE(Tabs()->HasNewAvailableSlots());
  ASSERT_EQ(Save({"chief", "", "mend"}), "saved");
  ASSERT_EQ(Save({"mend", "chief"}), "saved");
  EXPECT_EQ(OwnTeams(), "My team #1 0, My team #2 1, ");
  EXPECT_EQ(TheServers()->All[0].CharacterIds, (std::vector<std::string>{"chief", "", "mend", ""}));
  EXPECT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING"));

  EXPECT_FALSE(Tabs()->PlayerTeams()[0]->IsDirty());
  EXPECT_EQ(Tabs()->GetPlayerTeam()->Id, Tabs()->PlayerTeams()[1]->Id);
  EXPECT_FALSE(Tabs()->CanSaveTeam(*Tabs()->GetPlayerTeam()));  // the same team is already saved
  Tabs()->UpdateTeam("Friends", "");
  WaitForResponses();
  EXPECT_EQ(ServersNames(), "My team #1 0, Friends 1, ");
  const int32_t saved = Server.Count("/team/save");
  Tabs()->UpdateTeam("Friends", Tabs()->GetPlayerTeam()->Badge);
  WaitForResponses();
  EXPECT_EQ(Server.Count("/team/save"), saved);  // nothing has changed

  std::string reported;
  Tabs()->OnPlayerTeamsUpdated.Add([&reported](const TeamTabsFacade::Teams& teams) { reported += teams[0]->Name; });
  Morvent::MessageRouter::AddListener<AnimateReorderMessage>([&reported](const AnimateReorderMessage& message) {
    reported += " before " + message.SwappedTeam->Name;  // by then the rows must have their new order
  });
  Tabs()->ReorderPlayerTeam(Tabs()->PlayerTeams()[0], true);  // has no effect, because this is the first team
  Tabs()->ReorderPlayerTeam(Tabs()->PlayerTeams()[1], true);
  EXPECT_EQ(OwnTeams(), "Friends 0, My team #1 1, ");
  EXPECT_EQ(std::exchange(reported, ""), "Friends before My team #1");
  ASSERT_EQ(Save({"judge"}), "saved");
  EXPECT_EQ(ServersNames(), "Friends 0, My team #1 1, My team #3 2, ");
  EXPECT_FALSE(Tabs()->HasTeamSlotsAvailable());
  EXPECT_FALSE(Tabs()->HasNewAvailableSlots());
  EXPECT_EQ(Save({"wall"}), "failed");
  EXPECT_EQ(Tabs()->PlayerTeams().size(), 3u);

  Tabs()->DeleteTeams(Tabs()->PlayerTeams()[0]->Id);
  WaitForResponses();
  EXPECT_EQ(OwnTeams(), "My team #1 0, My team #3 1, ");
  EXPECT_EQ(TheServers()->All.size(), 2u);
  EXPECT_EQ(Tabs()->GetListedTeams().back()->Id, Team::EMPTY_TEAM);
}

TEST_F(SavedTeamsTest, AfterAnyErrorTheTeamsMatchTheServer) {
  for (int32_t fault = 0; fault < 6; ++fault) {
    TheServers()->All.clear();
    Tabs()->RequestGetTeams();
    WaitForResponses();
    Server.InjectFault("/team/save", Fault(fault));
    Save({"chief", "mend"});
    Server.ClearFaults();
    GoHome();
    WaitForResponses();
    EXPECT_EQ(OwnTeams(), ServersNames()) << Engine::EnumName(Fault(fault));
    EXPECT_LE(TheServers()->All.size(), 1u);
  }
}

TEST_F(SavedTeamsTest, ATeamMissingInTheResponseIsSavedOnce) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TTeamsSaveResponse*>(&record)) response->SavedTeams.clear();
  });
  ASSERT_EQ(Save({"chief"}), "saved");
  Tabs()->UpdateTeam("Friends", "");
  WaitForResponses();
  Tabs()->SaveTeams();  // as whenever the player leaves the game
  WaitForResponses();
  EXPECT_EQ(ServersNames(), "Friends 0, ");
  EXPECT_EQ(OwnTeams(), ServersNames());
}

struct RecordedEvents : Kestrix::Analytics::SilentEventApi {
  int32_t TeamActions = 0;
  void TrackCustomEvent(const std::string& name, const Kestrix::Analytics::Parameters&,
                        Kestrix::Analytics::EventPriority) override {
    TeamActions += name == "team_action";
  }
};

TEST_F(SavedTeamsTest, EachSavedTeamIsTrackedOnce) {
  ASSERT_EQ(Save({"chief"}), "saved");
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TTeamsSaveResponse*>(&record)) response->SavedTeams.resize(1);
  });
  RecordedEvents received;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi =
      Engine::Ref<Kestrix::Analytics::IAnalyticsEventApi>(received);
  ASSERT_EQ(Save({"mend"}), "saved");
  EXPECT_EQ(received.TeamActions, 2);  // each save sends all teams, with their places
}

static std::string Described(const std::string& character, const std::string& name) {
  return character + " " + (name.starts_with("My team") ? "" : name + " ");
}

// The first response arrives late, or is refused or lost.
TEST_F(SavedTeamsTest, ActionsDuringASaveAlsoReachTheServer) {
  static const auto rename = [](const char* name) {
    Tabs()->GetPlayerTeam()->Copy(*Tabs()->PlayerTeams()[0]);
    Tabs()->UpdateTeam(name, "");
  };
  struct Action {
    void (*Do)();
    std::string First, Last;  // the expected teams before and after "mend"
  };
  const Action actions[] = {
      {[] { Choose({"judge"}), Tabs()->CreateAndSaveTeam(); }, "chief ", "judge "},
      {[] { rename("Friends"); }, "chief Friends ", ""},
      {[] { rename("Friends"), rename("Foes"); }, "chief Foes ", ""},
      {[] { Tabs()->DeleteTeams(Tabs()->PlayerTeams()[0]->Id); }, "", ""},
  };
  for (const Action& action : actions) {
    for (int32_t fault = -1; fault < 6; ++fault) {  // -1: no error
      SCOPED_TRACE(action.First + action.Last + std::to_string(fault));
      TheServers()->All.clear();
      Tabs()->RequestGetTeams();
      WaitForResponses();
      ASSERT_EQ(Save({"chief"}), "saved");
      if (fault >= 0) Server.InjectFault("/team/save", Fault(fault));
      Server.DelayResponses("/team/save", 30);
      Choose({"mend"});
      Tabs()->CreateAndSaveTeam();
      action.Do();
      WaitForResponses();
      Server.ClearFaults();
      GoHome();
      WaitForResponses();
      const bool isSaved = fault < 0 || Fault(fault) >= Fault::Broken;
      const std::string teams = action.First + (isSaved ? "mend " : "") + action.Last;
      std::string own, theServers;
      for (const auto& team : Tabs()->PlayerTeams()) own += Described(team->CharacterIds[0], team->Name);
      for (const auto saved = TheServers(); const auto& team : saved->All)
        theServers += Described(team.CharacterIds[0], team.Name);
      EXPECT_EQ(own, teams);
      EXPECT_EQ(theServers, teams);
    }
  }
}

TEST_F(SavedTeamsTest, AFailingCallbackDoesNotStopTheNextSave) {
  const auto fail = [] { throw Engine::Error("broken screen"); };
  Tabs()->SaveTeams(fail, {});  // there is nothing to send
  Choose({"chief"});
  Tabs()->CreateAndSaveTeam(fail, {});
  WaitForResponses();
  bool isBroken = true;
  Tabs()->OnPlayerTeamsUpdated.Add([&](const auto&) {
    if (isBroken) fail();
  });
  Tabs()->UpdateTeam("Friends", "");
  Tabs()->UpdateTeam("Foes", "");
  WaitForResponses();
  isBroken = false;
  EXPECT_EQ(Save({"mend"}), "saved");
  EXPECT_EQ(ServersNames(), "Foes 0, My team #2 1, ");
}

TEST_F(SavedTeamsTest, ATeamCanBeRenamedAndMovedDuringASave) {
  ASSERT_EQ(Save({"chief"}), "saved");
  Choose({"mend"});
  Tabs()->CreateAndSaveTeam();
  Tabs()->UpdateTeam("Friends", "");
  Tabs()->ReorderPlayerTeam(Tabs()->PlayerTeams()[1], true);
  Tabs()->SaveTeams();
  WaitForResponses();
  EXPECT_EQ(ServersNames(), "Friends 0, My team #1 1, ");
  EXPECT_EQ(OwnTeams(), ServersNames());
}

TEST_F(SavedTeamsTest, TeamsThatFailToLoadAfterALostResponseAreLoadedLater) {
  Server.InjectFault("/team/save", Fault::Garbled);
  Server.InjectFault("/team/get", Fault::Refused);
  EXPECT_EQ(Save({"chief"}), "failed");
  ASSERT_TRUE(Tabs()->PlayerTeams().empty());
  ASSERT_EQ(TheServers()->All.size(), 1u);
  App->Frames(1, 601);
  WaitForResponses();
  EXPECT_EQ(OwnTeams(), ServersNames());
}

// Random actions and errors. LIFE=seed, LONG_RUNS=1: 500 actions.
TEST_F(SavedTeamsTest, AfterRandomActionsTheTeamsMatchTheServer) {
  const uint32_t life = getenv("LIFE") ? uint32_t(std::stoi(getenv("LIFE"))) : 1;
  std::mt19937 random(life);
  auto any = [&](size_t count) { return size_t(random() % count); };
  auto put = [&](Team& team) {
    const char* const all[] = {"chief", "judge", "mend", "sage", "wall"};
    const auto who = Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(all[any(5)]);
    if (!team.HasCharacter(who->GameItemId())) team.PutCharacterInSlot(int32_t(any(4)), who->GetAttributes());
  };
  std::string story = std::to_string(life) + ":";
  for (int32_t step = 0; step < (getenv("LONG_RUNS") ? 500 : 30); ++step) {
    for (const char* call : {"/team/save", "/team/delete"}) {
      if (any(4) == 0) Server.InjectFault(call, Fault(any(6)));
    }
    const auto saved = Tabs()->PlayerTeams();
    const auto team = saved.empty() ? nullptr : saved[any(saved.size())];
    Team& current = *Tabs()->GetPlayerTeam();
    const size_t action = team ? any(7) : 0;
    story += " " + std::to_string(action);
    if (action < 2) {
      Tabs()->BuildCreationContext(nullptr, ContextType::Create);
      for (int32_t i = 0; i < 3; ++i) put(current);
      if (Tabs()->CanSaveTeam(current)) Tabs()->CreateAndSaveTeam();
    } else if (action < 4) {
      current.Copy(*team);
      put(current);
      Tabs()->UpdateTeam("Team " + std::to_string(step), any(2) ? "badge_" + std::to_string(step) : "");
    } else if (action == 4) {
      Tabs()->ReorderPlayerTeam(team, any(2));
    } else if (action == 5) {
      Tabs()->DeleteTeams(team->Id);
    }
    if (any(3) == 0) continue;  // the next action begins before the response to this one
    App->Frames(int32_t(any(30)));
    if (action == 6) Start();
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << story;
    WaitForResponses();

    std::map<std::string, std::tuple<std::string, std::string, Team::Ids>> own, theServers;
    for (const auto& team : Tabs()->PlayerTeams()) own[team->Id] = {team->Name, team->Badge, team->CharacterIds};
    for (const auto saved = TheServers(); const auto& team : saved->All)
      theServers[team.Id] = {team.Name, team.Badge, team.CharacterIds};
    ASSERT_EQ(own, theServers) << story;
    ASSERT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING")) << story;
  }
}

TEST_F(SavedTeamsTest, ASavedTeamThatIsChangedCanBeSavedAsANewOne) {
  ASSERT_EQ(Save({"chief"}), "saved");
  Tabs()->GetPlayerTeam()->PutCharacterInSlot(0, nullptr);
  EXPECT_FALSE(Tabs()->CanSaveTeam(*Tabs()->GetPlayerTeam()));  // an empty team
  Tabs()->GetPlayerTeam()->PutCharacterInSlot(
      1, Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId("mend")->GetAttributes());
  Tabs()->CreateAndSaveTeam();
  WaitForResponses();
  ASSERT_EQ(TheServers()->All.size(), 2u);
  EXPECT_EQ(TheServers()->All[0].CharacterIds, (Team::Ids{"chief", "", "", ""}));
  EXPECT_EQ(TheServers()->All[1].CharacterIds, (Team::Ids{"", "mend", "", ""}));
}

TEST_F(SavedTeamsTest, EditingContinuesAfterACharactersScreen) {
  ASSERT_EQ(Save({"chief"}), "saved");
  ASSERT_EQ(Save({"judge"}), "saved");
  const auto editor = Locator().Resolve<TeamSelectionFacade>();
  auto open = [&](const std::shared_ptr<Team>& team) {
    editor->OpenCreateTeamSelectionScreen(team);
    App->Frames(5);
  };
  auto leave = [&] {
    Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS");
    App->Frames(5);
  };
  auto goBack = [&] {
    Locator().Resolve<BackButtonFacade>()->GoBack();
    App->Frames(5);
  };
  open(Tabs()->PlayerTeams()[0]);
  editor->SelectCharacter(1, Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId("mend"));
  leave();
  open(nullptr);  // a new team
  EXPECT_EQ(Tabs()->GetPlayerTeam()->Id, "");
  leave();
  goBack();
  EXPECT_EQ(Tabs()->GetContextType(), ContextType::Create);
  goBack();
  goBack();
  EXPECT_EQ(Tabs()->GetPlayerTeam()->Id, Tabs()->PlayerTeams()[0]->Id);
  EXPECT_EQ(Tabs()->GetPlayerTeam()->CharacterIds, (Team::Ids{"chief", "mend", "", ""}));
  EXPECT_EQ(Tabs()->GetContextType(), ContextType::Edit);
}

TEST_F(SavedTeamsTest, UnknownCharactersAreRemovedFromATeam) {
  ASSERT_EQ(Save({"chief", "judge", "mend"}), "saved");
  TheServers()->All[0].CharacterIds = {"chief", "nobody", "mend", ""};
  Tabs()->RequestGetTeams();
  WaitForResponses();
  const auto team = Tabs()->PlayerTeams()[0];
  EXPECT_EQ(team->GetNumberOfCharacters(), 2);
  EXPECT_FALSE(team->HasLockedCharacter());
  auto battle = std::make_shared<SetAttackerTeamSelectionContext>();
  battle->TeamToLoad = team;
  const auto teams = Locator().Resolve<TeamSelectionFacade>();
  teams->SetupContext(battle);
  EXPECT_EQ(teams->GetPlayerTeam()->GetCharacterIds(true, true), (Team::Ids{"chief", "mend", "", ""}));
}

TEST_F(SavedTeamsTest, AnOldResponseDoesNotRemoveASavedTeam) {
  Tabs()->RequestGetTeams();
  EXPECT_EQ(Save({"chief"}), "saved");
  EXPECT_EQ(OwnTeams(), "My team #1 0, ");
}

TEST_F(SavedTeamsTest, ARefusedSaveReloadsThePermission) {
  ASSERT_EQ(Save({"chief"}), "saved");
  TheServers()->AreAllowed = false;
  size_t listed = 99;
  Tabs()->OnPlayerTeamsUpdated.Add([&listed](const TeamTabsFacade::Teams& teams) { listed = teams.size(); });
  EXPECT_EQ(Save({"mend"}), "failed");
  EXPECT_EQ(listed, 0u);
  EXPECT_FALSE(Tabs()->IsTeamTabsAvailable());
}

TEST_F(SavedTeamsTest, APresetTeamIsCopiedInItsOrder) {
  const auto& config = Tabs()->LiveOpsTeamsConfig();
  ASSERT_EQ(config.LiveOpsSections.size(), 2u);
  EXPECT_EQ(config.LiveOpsSections[0].Id, "regions");
  ASSERT_EQ(config.LiveOpsSections[0].GetTeams().size(), 3u);
  EXPECT_EQ(config.FeaturedTeam, config.LiveOpsTeams[0]);
  EXPECT_TRUE(Tabs()->IsCharacterFromFinalTeam("ember"));
  EXPECT_TRUE(config.FeaturedTeam->HasLockedCharacter());

  Team& team = *Tabs()->GetPlayerTeam();
  team.Copy(*config.FeaturedTeam);
  EXPECT_EQ(team.Id, "");
  EXPECT_EQ(team.CharacterIds, (Team::Ids{"wall", "ember", "judge", "chief"}));
  EXPECT_EQ(team.GetSlotByCharacter("ember"), 1);
  std::string reported;
  Tabs()->CreateAndSaveTeam([&reported] { reported = "saved"; });
  WaitForResponses();
  EXPECT_EQ(reported, "saved");
  EXPECT_EQ(TheServers()->All[0].Name, "The northern guard");
  EXPECT_EQ(TheServers()->All[0].TeamConfigId, "team_north");
  EXPECT_EQ(TheServers()->All[0].CharacterIds, (Team::Ids{"wall", "ember", "judge", "chief"}));
}

// ---- The last used teams

TEST_F(SavedTeamsTest, ALoginLoadsTheLastTeamsOfOtherDevices) {
  Locator().Resolve<LastUsedTeams>()->Save("campaign_attack_act", {"mend", "", "chief", ""}, 1000);
  App.reset();
  {
    auto world = Server.World();
    auto& used = world->Players.begin()->second.Of<Samples::UsedTeams>();
    used.ByMode.Campaign->AttackPerAct["other"].CharacterIds = {"wall"};
    used.ByMode.Arena->AttackPerEvent["event"].CharacterIds = {};
    used.ByMode.AllianceWars->TeamsPerMap["war"].AttackPerNode["gate"].CharacterIds = {"judge"};
    used.UpdatedAt = 50'000;
  }
  Start();
  ASSERT_TRUE(GoHome());
  WaitForResponses();
  const auto teams = Locator().Resolve<LastUsedTeams>();
  EXPECT_EQ(teams->Get("campaign_attack_act"), (Team::Ids{"mend", "", "chief", ""}));
  EXPECT_EQ(teams->Get("campaign_attack_other"), Team::Ids{"wall"});
  EXPECT_EQ(teams->Get("arena_attack_event"), Team::Ids());
  EXPECT_EQ(teams->Get("aw_attack_war_gate"), Team::Ids{"judge"});
  EXPECT_GT(teams->LastSavedTimestamp(), 50'000);
}

}  // namespace
}  // namespace Quib
