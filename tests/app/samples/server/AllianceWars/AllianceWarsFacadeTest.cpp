// A war as the player's screens get it from the facade, from the enlistment to the claim.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Inventory.h"
#include "protocol/saved_teams.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/Team.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/LoggedFaults.h"

namespace Quib {
namespace {

struct AllianceWarsFacadeTest : PlayedWar {};

TEST_F(AllianceWarsFacadeTest, AWarsPhasesFollowTheServersClock) {
  ASSERT_TRUE(Join());
  std::string phases;
  Wars()->OnPhaseChangedEvent.Add(
      [&](const auto&, EAllianceWarsPhase phase) { phases += Engine::EnumName(phase) + " "; });
  Samples::EnlistOthers(*Server.World());
  EXPECT_EQ(Wars()->GetCurrentMapPreviewIndex(), 0);
  Wars()->Enlist({}, {});
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }));
  const int32_t before = Server.Count("/alliancewar/evaluate");
  for (int32_t day = 0; day < 4; ++day) {
    const EAllianceWarsPhase phase = Wars()->GetWarPhase();
    Server.AdvanceTime(Day);
    Samples::MoveWar(*Server.World().operator->(), Server.Channel, Server.Time());
    EXPECT_TRUE(WaitInRealTime([&] { return Wars()->GetWarPhase() != phase; }));
  }
  EXPECT_EQ(phases, "Preparation Invasion1 Invasion2 Invasion3 Celebration ");
  EXPECT_LE(Server.Count("/alliancewar/evaluate") - before, 8);
  std::string claimed;
  Wars()->ClaimWarResultRewards([&](const auto& drops) { claimed = drops.at(0)->ItemId; }, {});
  EXPECT_TRUE(WaitInRealTime([&] { return claimed == "gold"; }));
}

TEST_F(AllianceWarsFacadeTest, AFailedRequestForAPhasesStateIsRepeatedAfterAMinute) {
  ASSERT_TRUE(GoToWar());
  Server.InjectFault("/alliancewar/getstate", Samples::Fault::Refused, 10);
  Server.AdvanceTime(Day);
  Wars()->EvaluatePhaseChanged();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->EventStatus == EAllianceWarsStatus::ERROR_UNDEFINED; }));
  Server.ClearFaults();
  EXPECT_EQ(Wars()->GetWarPhase(), EAllianceWarsPhase::Invasion1);
  Server.AdvanceTime(61'000);
  Owls()->RequestRefreshedAlliance();  // the game learns the time from any response
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
}

TEST_F(AllianceWarsFacadeTest, ManyRealtimeMessagesCauseFewRequests) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(WaitInRealTime([this] { return Server.Channel.Listeners(Samples::ChannelOf("Owls")) > 0; }));
  Wars()->OnWarLogUpdatedEvent.Add([](const auto&) {});
  Play(3);
  const int32_t before = Server.Count();
  for (int32_t i = 0; i < 100; ++i) Server.Channel.Push(Samples::ChannelOf("Owls"), "alliance-war-enlist", "{}");
  ASSERT_TRUE(WaitInRealTime([&] { return Server.Count() > before; }));
  Play(3);
  EXPECT_LE(Server.Count() - before, 12);  // the phase, its state, the energy and the log, at most every other second
}

TEST_F(AllianceWarsFacadeTest, AFailedRequestIsRepeatedAutomatically) {
  Server.InjectFault("/alliancewar/evaluate", Samples::Fault::Refused);
  Owls()->CreateAlliance({.Name = "Owls"}, {}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->EventStatus == EAllianceWarsStatus::ERROR_UNDEFINED; }));
  Server.AdvanceTime(61'000);
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlistment; }));
}

TEST_F(AllianceWarsFacadeTest, APhaseThatBeginsDuringARequestIsNotMissed) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->EventStatus == EAllianceWarsStatus::AVAILABLE; }));
  Server.DelayResponses("/alliancewar/getstate", 200);
  const int32_t before = Server.Count("/alliancewar/getstate");
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return Server.Count("/alliancewar/getstate") > before; }));
  BeginNextPhase();
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
}

TEST_F(AllianceWarsFacadeTest, ANodesViewersAreKeptWhenTheWarIsReloaded) {
  ASSERT_TRUE(GoToWar());
  const auto gate = Enemy("gate");
  gate->EnableBusyState();
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return Enemy("gate") != gate; }));
  EXPECT_TRUE(Enemy("gate")->BusyState());
}

TEST_F(AllianceWarsFacadeTest, PreparationsCountEvenIfTheResponseIsLost) {
  ASSERT_TRUE(Join());
  std::string refusals;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&](const auto& reported) {
    if (reported.Message != "lost_answer_message") refusals += reported.Message;  // it only asks the player to check
  });
  const auto lose = [this](const char* call) { Server.InjectFault(call, Samples::Fault::Broken); };
  const auto keep = [] { return Wars()->GetMapData("")->GetNode("keep"); };
  Samples::EnlistOthers(*Server.World());
  lose("/alliancewar/enlist");
  Wars()->Enlist({}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }));
  Client::TPlayerTeam team;
  team.CharacterIds = {"chief"};
  lose("/alliancewar/assignTeamOnNode");
  Wars()->AssignToNode("keep", {std::make_shared<Team>(team)}, {});
  ASSERT_TRUE(WaitInRealTime([&] { return keep()->IsAssigned(); }));
  Server.Channel.Lose(1);
  lose("/alliancewar/removeTeamOnNode");
  Wars()->RemoveNodeDefenders("keep", keep()->Defender, {});
  EXPECT_TRUE(WaitInRealTime([&] { return !keep()->IsAssigned(); }));
  Server.Channel.Lose(1);
  lose("/alliancewar/upgradeAttackBuff");
  Wars()->UpgradeAttackNodeBuff("buff_edge", 20, {}, {});
  EXPECT_TRUE(WaitInRealTime([] {
    return Wars()->GetCurrentEventData()->GetPlayerBuffCache()->GetAttackBuffById("buff_edge")->CurrentValue == 20;
  }));
  EXPECT_EQ(refusals, "");  // no refusal was shown, because only responses were lost
}

TEST_F(AllianceWarsFacadeTest, AFormerOfficerIsToldWhyTheyCannotEnlist) {
  ASSERT_TRUE(Join());
  Server.World()->Of<Samples::Alliances>().ById["Owls"].Facts.Players[0].Role = 2;
  Wars()->Enlist({}, {});
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Your role in the alliance doesn't allow that."); })) << Texts();
}

TEST_F(AllianceWarsFacadeTest, EachCallerIsAnsweredOnce) {
  ASSERT_TRUE(WaitInRealTime([frames = 0]() mutable {  // waits for the first reconnection, which also reloads the war
    const bool stands =
        QuibPusher::Instance().IsConnected() && !PusherConnectionControl::Instance().IsRefreshingPusher();
    return (frames = stands ? frames + 1 : 0) > 5;
  }));
  ASSERT_TRUE(Join());
  const auto wars = Wars();
  std::string reported;
  const auto sendRequest = [&](const char* name, bool bypassCache) {
    wars->Evaluate([&reported, name](const auto&) { reported += name; },
                   [&reported, name](const auto* error) { reported += name + std::string(error ? "!" : "?"); },
                   bypassCache);
  };
  sendRequest("a", false);
  EXPECT_EQ(std::exchange(reported, ""), "a");  // from the stored data
  // The war is requested again as soon as its realtime messages can arrive.
  ASSERT_TRUE(WaitInRealTime([&] {
    return Server.Count("/alliancewar/evaluate") == 2 && wars->EventStatus != EAllianceWarsStatus::EVALUATING;
  }));
  const int32_t before = Server.Count("/alliancewar/evaluate");
  sendRequest("b", true), sendRequest("c", true);
  EXPECT_TRUE(WaitInRealTime([&] { return reported == "bc"; }));
  EXPECT_EQ(Server.Count("/alliancewar/evaluate"), before + 1);

  Server.InjectFault("/alliancewar/evaluate", Samples::Fault::Fails, 10);
  sendRequest("d", true);
  EXPECT_TRUE(WaitInRealTime([&] { return reported == "bcd!"; }));
  EXPECT_TRUE(WaitInRealTime([&] { return wars->EventStatus == EAllianceWarsStatus::ERROR_UNDEFINED; }));
  Server.ClearFaults();
  sendRequest("e", true);
  EXPECT_TRUE(WaitInRealTime([&] { return reported == "bcd!e"; }));
}

// While a character defends a node, the server refuses changes of its gadgets.
TEST_F(AllianceWarsFacadeTest, ANewGadgetIsSentBeforeItsCharacterDefendsANode) {
  ASSERT_TRUE(GoToWar());
  const auto gadgets = Service<GadgetService>();
  ASSERT_TRUE(WaitInRealTime([&] { return gadgets->IsListGadgetsRequestDone; }));
  gadgets->Equip(0, "my_gadget_1", "chief");
  Wars()->AssignToNode("keep", {}, {});
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Count("/alliancewar/assignTeamOnNode") == 1; }));
  EXPECT_EQ(Server.Count("/gadgets/updatePlayerGadgets"), 1);
}

TEST_F(AllianceWarsFacadeTest, LeavingAnAllianceAlsoLeavesItsWar) {
  ASSERT_TRUE(GoToWar());
  const auto gadgets = Service<GadgetService>();
  ASSERT_TRUE(Fight("war") && Leave());
  Wars()->Evaluate({}, {}, true);  // like the war's map after a battle
  EXPECT_TRUE(WaitInRealTime([&] { return gadgets->IsBlockedToon("chief"); }));
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_INVASION");
  App->Frame();
  Owls()->LeaveDisbandAlliance({});
  EXPECT_TRUE(WaitInRealTime([] { return !Owls()->IsPlayerInAlliance(); }));
  EXPECT_TRUE(WaitInRealTime([] { return Shows("ERROR"); }));  // the player had the war on the screen
  EXPECT_FALSE(Wars()->GetCurrentEventData());
  EXPECT_FALSE(gadgets->IsBlockedToon("chief"));
  const int32_t requestCount = Server.Count("/pusher/auth");
  Server.Channel.Cut();  // the game subscribes to the player's own channels again, but to no others
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Count("/pusher/auth") > requestCount; }));
  WaitInRealTime([frames = 0]() mutable { return ++frames > 1000; });
  EXPECT_EQ(LoggedFaults(), "");
  Server.World()->Of<Samples::War>() = {};
  EXPECT_TRUE(Join());
  Server.World()->Of<Samples::War>().Alliances = {"Owls", "Foxes"};
  BeginNextPhase();  // the alliance's channel notifies the game
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }));
}

// The server sends nothing about a war in which the player's alliance takes no part.
TEST_F(AllianceWarsFacadeTest, LeavingAnAllianceWithoutAWarStopsRequestsForItsMessages) {
  constexpr auto outside = Client::TECustomErrorType::ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING;
  Server.Refuse("/alliancewar/getstate", outside, 1000);
  Server.World()->Of<Samples::War>().Alliances = {"Foxes"};
  BeginNextPhase();
  Owls()->CreateAlliance({.Name = "Owls"}, {}, {});
  ASSERT_TRUE(WaitInRealTime([this] {
    return Wars()->EventStatus == EAllianceWarsStatus::ERROR_PLAYER_NOT_PARTICIPATING &&
           Server.Channel.Listeners(Samples::ChannelOf("Owls")) > 0;
  }));
  Owls()->LeaveDisbandAlliance({});
  ASSERT_TRUE(WaitInRealTime([] { return !Owls()->IsPlayerInAlliance(); }));
  bool doesAsk = false, isRefreshed = false;
  Wars()->OnRefreshConnection.Add([&] { doesAsk = true; });
  auto& line = PusherConnectionControl::Instance();
  line.OnPusherRefreshFinished.Add([&] { isRefreshed = true; });
  line.TryRefreshPusher();
  EXPECT_TRUE(WaitInRealTime([&] { return isRefreshed; }));
  EXPECT_FALSE(doesAsk);
}

// A phone may sleep from before the end of one war until after the start of the next.
TEST_F(AllianceWarsFacadeTest, CharactersWhoFoughtAreFreeInTheNextWar) {
  ASSERT_TRUE(GoToWar());
  const auto gadgets = Service<GadgetService>();
  const auto isFreeAfter = [&](const std::function<void()>& sleep) {
    EXPECT_TRUE(Fight("war") && Leave());
    const auto reloadWar = [&] {  // like the war's map after a battle
      bool isKnown = false;
      Wars()->Evaluate([&](const auto&) { isKnown = true; }, {}, true);
      EXPECT_TRUE(WaitInRealTime([&] { return isKnown; }));
    };
    reloadWar();
    EXPECT_TRUE(gadgets->IsBlockedToon("chief"));
    sleep();
    reloadWar();
    return !gadgets->IsBlockedToon("chief");
  };
  EXPECT_TRUE(isFreeAfter([this] { BeginWar(); }));
  EXPECT_TRUE(isFreeAfter([this] { Server.World()->Of<Samples::War>() = {}; }));
}

TEST_F(AllianceWarsFacadeTest, AfterAnErrorThePlayerReturnsToTheWar) {
  ASSERT_TRUE(GoToWar());
  const auto fail = [this] {
    auto configuration = std::make_shared<ErrorConfigData>();
    configuration->CloseOperation = ECloseOperation::ReturnToAllianceWars;
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.ErrorConfigData = configuration});
    EXPECT_TRUE(WaitInRealTime([] { return CanRead("OK"); }));
    Tap("OK");
  };
  fail();  // from home, which opens the war's scene
  EXPECT_TRUE(WaitInRealTime([] { return State() == GameState::AllianceWars; }));
  fail();
  ASSERT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_WARS_INVASION"); }));
  fail();  // on the map itself, where everything else returns to
  Wait();
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_STORE");
  The<BackButtonFacade>()->GoBack();
  EXPECT_TRUE(Shows("ALLIANCE_WARS_INVASION")) << Texts();
}

TEST_F(AllianceWarsFacadeTest, ADonationCountsEvenIfItsRealtimeMessageIsLost) {
  ASSERT_TRUE(GoToWar());
  Server.Channel.Lose(1);
  bool isDone = false;
  Wars()->UpgradeAttackNodeBuff("buff_edge", 20, [&] { isDone = true; }, {});
  EXPECT_TRUE(WaitInRealTime([&] { return isDone; }));
  EXPECT_EQ(Wars()->GetCurrentEventData()->GetPlayerBuffCache()->GetAttackBuffById("buff_edge")->CurrentValue, 20);
}

TEST_F(AllianceWarsFacadeTest, EnergyRemindersAreScheduledEvenIfTheWarLoadsLater) {
  const auto reminders = [] {
    const auto key = EPersistentDataKey::ScheduledGameEnergyNotifications;
    return PlayerPrefsPersistenceService::GetObject<std::vector<int32_t>>(key).size();
  };
  {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    auto& energy = items.PlayerEnergyListResponse->PlayerEnergyList[0].PlayerEnergies[1];
    ASSERT_EQ(energy.ItemId, "energy_war");
    energy.CurrentAmount = 2;
    energy.LastUpdate = Server.Time();
  }
  ASSERT_TRUE(GoToWar());
  EXPECT_EQ(reminders(), 1u);
}

}  // namespace
}  // namespace Quib
