// The facade through which screens use the player's alliance.
#include "app/samples/server/Alliances.h"
#include "engine/device/Bridge.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/alliance_check_in.h"
#include "protocol/alliance_membership.h"
#include "protocol/envelope.h"
#include "protocol/game_models.h"
#include "protocol/player_models.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Membership = Samples::Membership;
using Role = ERoleInAlliance;

struct AllianceFacadeTest : StartedGame {
  std::vector<EAllianceChangeType> Changes;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  void Start() {
    StartedGame::Start();
    Changes.clear();
  }
  bool Begin() {  // restarts the game
    Start();
    return GoHome();
  }
  static Engine::Ref<AllianceFacade> Own() { return Locator().Resolve<AllianceFacade>(); }
  bool Until(std::function<bool()> holds) { return App->FramesUntil(std::move(holds)); }

  bool CreateOwls() {
    Own()->OnAllianceChanged.Add([this](EAllianceChangeType change) { Changes.push_back(change); });
    std::string response;
    Own()->CreateAlliance({.Name = "Owls"}, [&response] { response = "done"; }, [&response] { response = "refused"; });
    return Until([&response] { return !response.empty(); }) && response == "done" &&
           Until([this] { return Server.Player()->Of<Membership>().ClientData == "Owls"; });
  }
  // Replaces the other members at the server, and sets the player's own rank. Waits until the game knows both.
  void SetMembers(const std::map<std::string, Role>& members, Role own) {
    static constexpr int32_t numbers[] = {0, 4, 1, 2};  // the numbers of the ranks in the server's records
    {
      auto world = Server.World();
      auto& players = world->Of<Samples::Alliances>().ById.at("Owls").Facts.Players;
      std::erase_if(players, [&](const auto& member) { return member.Id != Server.Player()->Id; });
      players[0].Role = numbers[int32_t(own)];
      for (const auto& [id, role] : members) {
        auto& member = players.emplace_back();
        member.Id = member.Name = id;
        member.Role = numbers[int32_t(role)];
        world->Players[id].Id = id;
        world->Players[id].Of<Membership>() = {"Owls", "Owls", Client::TEStateInAlliance::JOINED, 1};
      }
    }
    bool isKnown = false;
    const Engine::Callback<void()> listener = [&isKnown] { isKnown = true; };
    Own()->OnAllianceDataRefreshed.Add(listener);
    Own()->RequestRefreshedAlliance();
    EXPECT_TRUE(Until([&isKnown] { return isKnown; }));
    Own()->OnAllianceDataRefreshed.Remove(listener);
  }
  // Removes the player from Owls. The server then only reports that they have no alliance.
  void ThrowOut() {
    auto world = Server.World();
    Samples::ServerPlayer& player = world->Players.begin()->second;
    player.Of<Membership>() = {};
    std::erase_if(world->Of<Samples::Alliances>().ById.at("Owls").Facts.Players,
                  [&](const auto& member) { return member.Id == player.Id; });
  }
  void LetIn() {
    auto world = Server.World();
    Samples::ServerPlayer& player = world->Players.begin()->second;
    player.Of<Membership>() = {"Owls", "", Client::TEStateInAlliance::JOINED, 1};
    world->Of<Samples::Alliances>().ById.at("Owls").Facts.Players.emplace_back().Id = player.Id;
  }
  // Returns a change that replaces the player's alliances in the server's responses.
  static std::function<void(Client::TBase&)> MakeAllianceResponse(
      const std::vector<Client::TPlayerAlliance>& alliances) {
    return [alliances](Client::TBase& record) {
      auto* reply = dynamic_cast<Client::TResponseWrapper*>(&record);
      auto* owned = dynamic_cast<Client::TListPlayerModelsResponse*>(&record);
      if (reply && reply->ModifiedPlayerModels.IsSet()) owned = &*reply->ModifiedPlayerModels;
      if (owned) owned->PlayerAllianceListResponse->PlayerAllianceList = alliances;
    };
  }
  // Lets the game ask whether the player was removed, and delays the response until after `action`.
  void RunDuringMembershipCheck(const std::function<void()>& action) {
    Server.DelayResponses("/alliance/getProfile", 60'000);
    Own()->RequestRefreshedAlliance();
    for (int32_t i = 0; i < 5000 && Server.Count("/alliance/getProfile") == 0; ++i) usleep(1000), App->Frame();
    EXPECT_EQ(Server.Count("/alliance/getProfile"), 1);
    action();
    Server.DelayResponses("/alliance/getProfile", 0);
    WaitForResponses();
  }
  static bool IsReceived(const std::string& allianceId) {
    return Locator().Resolve<ChatFacade>()->IsSubscribedToChannel("presence-alliance-" + allianceId);
  }
  bool Subscribe(const std::string& allianceId) {  // to the alliance's channel; returns whether it succeeds
    if (!WaitInRealTime([] { return QuibPusher::Instance().IsPusherStarted(); })) return false;
    Locator().Resolve<ChatFacade>()->SubscribeToChannel("presence-alliance-" + allianceId, true);
    return WaitInRealTime([&] { return IsReceived(allianceId); });
  }
  int32_t RoleAtServer(const std::string& id) {
    for (const auto alliances = Server.World().Of<Samples::Alliances>();
         const auto& member : alliances->ById.at("Owls").Facts.Players) {
      if (member.Id == id) return member.Role;
    }
    return -1;
  }
  static void Confirm() {  // confirms the question, if there is one
    const auto request = UIManagerUtils::GetContextForState("YES_NO_DIALOGUE");
    const auto* context = request.As<ActionDialogContext>();
    if (!context) return;
    Morvent::UIManager::Instance().DisableLayer(1);
    context->ConfirmActionCallback();
  }
};

TEST_F(AllianceFacadeTest, AFoundedAllianceIsReportedOnceAndCanBeLeft) {
  const auto supportReads = [] {
    Locator().Resolve<HelpFacade>()->RequestSupport(true);
    return Engine::Bridge::Calls("Helpshift.ShowFAQs").back().Arguments[0]["customMetadata"]["alliance_name"];
  };
  EXPECT_FALSE(Own()->IsPlayerInAlliance());
  EXPECT_EQ(supportReads(), "NONE");
  ASSERT_TRUE(CreateOwls());
  EXPECT_EQ(supportReads(), "Owls");
  EXPECT_TRUE(Shows("ALLIANCE_CREATED"));
  EXPECT_EQ(Changes, std::vector{EAllianceChangeType::Created});
  EXPECT_EQ(Own()->GetCurrentAllianceId(), "Owls");
  EXPECT_EQ(Own()->GetPlayerRoleInAlliance(), Role::Leader);
  ASSERT_TRUE(Begin());
  Play(2);
  EXPECT_FALSE(Shows("ALLIANCE_CREATED"));

  bool hasLeft = false;
  Own()->LeaveDisbandAlliance([&hasLeft] { hasLeft = true; });
  ASSERT_TRUE(Until([&hasLeft] { return hasLeft; }));
  EXPECT_EQ(Own()->GetCurrentAllianceId(), "");
  EXPECT_TRUE(Until([this] { return Server.Player()->Of<Membership>().ClientData.empty(); }));
}

TEST_F(AllianceFacadeTest, AKickIsShownOnceEvenIfTheServerRefusesToRecordThat) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  Morvent::UIManager::Instance().DisableLayer(1);  // closes the welcome message
  ASSERT_TRUE(Subscribe("Owls"));
  Server.Refuse("/alliance/updateAllianceMetadata", Client::TECustomErrorType::ERROR_ALLIANCE_UNAVAILABLE);
  Server.Player()->Of<Membership>().AllianceId = "";
  Server.Player()->Of<Membership>().State = Client::TEStateInAlliance::KICKED;
  Own()->RequestRefreshedAlliance();
  ASSERT_TRUE(Until([] { return Shows("ALLIANCE_KICK_FEEDBACK"); }));
  EXPECT_FALSE(Own()->IsPlayerInAlliance() || IsReceived("Owls"));
  const auto events = Engine::Bridge::Calls("Firebase.LogEvent");
  const auto left =
      std::ranges::find_if(events, [](const auto& event) { return event.Arguments[0] == "left_alliance"; });
  ASSERT_NE(left, events.end());
  EXPECT_EQ(left->Arguments[1]["alliance_name"], "Owls");  // the server's record no longer has a name
  Morvent::UIManager::Instance().DisableLayer(1);
  const auto isForgotten = [this] { return Server.Player()->Of<Membership>().ClientData.empty(); };
  EXPECT_TRUE(App->FramesUntil(isForgotten, 5000));  // the game reports it to the server a minute later
  Play(2);
  EXPECT_FALSE(Shows("ALLIANCE_KICK_FEEDBACK"));
  EXPECT_EQ(std::ranges::count(Changes, EAllianceChangeType::Kicked), 1);
}

TEST_F(AllianceFacadeTest, AKickIsDetectedEvenIfTheServersDataIsIncomplete) {
  ASSERT_TRUE(CreateOwls());
  const auto nothing = [change = MakeAllianceResponse({})](Client::TBase& record) {
    change(record);
    if (auto* profile = dynamic_cast<Client::TGetAllianceProfileResponse*>(&record)) profile->RequestState = {};
  };
  const std::pair<const char*, std::function<void(Client::TBase&)>> responses[] = {
      {"the player has no alliance", {}},
      {"nothing", nothing},
      {"an empty record", MakeAllianceResponse({Client::TPlayerAlliance()})}};
  for (const auto& [name, change] : responses) {
    SCOPED_TRACE(name);
    Morvent::UIManager::Instance().DisableLayer(1);  // closes the welcome message
    SetMembers({{"ann", Role::Leader}}, Role::Member);
    ASSERT_TRUE(Subscribe("Owls"));
    ThrowOut();
    Server.AlterResponses(change);
    Changes.clear();
    Server.InjectFault("/alliance/getProfile", Samples::Fault::Fails);
    Own()->RequestRefreshedAlliance();
    WaitForResponses();
    EXPECT_TRUE(IsReceived("Owls") && Changes.empty()) << "without the profile the kick isn't certain";
    Play(61);
    EXPECT_TRUE(Shows("ALLIANCE_KICK_FEEDBACK"));
    EXPECT_FALSE(Own()->IsPlayerInAlliance() || IsReceived("Owls"));
    EXPECT_EQ(Changes, std::vector{EAllianceChangeType::Kicked});

    Morvent::UIManager::Instance().DisableLayer(1);
    Server.AlterResponses({});
    LetIn();
    Play(61);
    EXPECT_TRUE(Own()->IsPlayerInAlliance());
  }
}

TEST_F(AllianceFacadeTest, AKickDuringABattleIsHandledAfterwards) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  ThrowOut();
  Changes.clear();
  const auto game = Locator().Resolve<QuibStateManager>();
  RunDuringMembershipCheck([&] { game->RequestStateChange(GameState::Pranking); });
  Server.AlterResponses(MakeAllianceResponse({}));
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  Play(125);
  const std::vector<std::string> takenAway{Own()->PlayerItemAlliance->PlayerItemId};
  Service<InventoryService>()->CacheUpdate(InventoryService::Items(), takenAway);
  EXPECT_EQ(Changes, std::vector<EAllianceChangeType>());
  EXPECT_EQ(Server.Count("/alliance/getProfile"), 1);
  game->RequestStateChange(GameState::Home);
  Play(61);
  EXPECT_EQ(Changes, std::vector{EAllianceChangeType::Kicked});
}

TEST_F(AllianceFacadeTest, ALateKickDoesNotRemoveThePlayerFromANewAlliance) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  ThrowOut();
  RunDuringMembershipCheck([this] {
    bool isFounded = false;
    Own()->CreateAlliance({.Name = "Cats"}, [&isFounded] { isFounded = true; }, {});
    for (int32_t i = 0; i < 5000 && !isFounded; ++i) usleep(1000), App->Frame();
    EXPECT_TRUE(isFounded);
  });
  Play(61);
  EXPECT_EQ(Own()->GetCurrentAllianceId(), "Cats");
  EXPECT_EQ(Changes, (std::vector{EAllianceChangeType::Created, EAllianceChangeType::Created}));
}

TEST_F(AllianceFacadeTest, AKickBeforeAFailedMoveIsShown) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  Server.World()->Of<Samples::Alliances>().ById["Foxes"].Facts.AllianceId = "Foxes";
  Server.Player()->Of<Membership>() = {"", "Owls", Client::TEStateInAlliance::KICKED};
  Server.InjectFault("/alliance/switch", Samples::Fault::Fails);
  std::string response;
  Own()->SwitchAlliance("Foxes", [&response] { response = "done"; }, [&response] { response = "failed"; });
  EXPECT_TRUE(Until([&response] { return !response.empty(); }));
  EXPECT_EQ(response, "failed");
  Play(61);
  EXPECT_EQ(Changes, (std::vector{EAllianceChangeType::Created, EAllianceChangeType::Kicked}));
}

TEST_F(AllianceFacadeTest, ALateKickIsIgnoredIfThePlayerWasAcceptedAgain) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  ThrowOut();
  RunDuringMembershipCheck([this] {
    LetIn();
    Own()->RequestRefreshedAlliance();
    for (int32_t i = 0; i < 5000 && !Own()->IsPlayerInAlliance(); ++i) usleep(1000), App->Frame();
  });
  Play(2);
  EXPECT_TRUE(Own()->IsPlayerInAlliance());
  EXPECT_EQ(Changes, std::vector{EAllianceChangeType::Created});
}

TEST_F(AllianceFacadeTest, AKickIsShownEvenIfOnlyAnotherDeviceKnewTheAlliance) {
  Server.Player()->Of<Membership>() = {"", "Owls", Client::TEStateInAlliance::KICKED};
  for (const bool isReported : {true, false}) {
    Own()->RequestRefreshedAlliance();
    WaitForResponses();
    EXPECT_EQ(Shows("ALLIANCE_KICK_FEEDBACK"), isReported);
    Morvent::UIManager::Instance().DisableLayer(1);
  }
}

// Simulates a failure of the server's alliance service: the player's data has no alliance.
TEST_F(AllianceFacadeTest, APlayerStaysAMemberIfOnlyTheirOwnDataLacksTheAlliance) {
  ASSERT_TRUE(CreateOwls());
  WaitForResponses();  // otherwise an older response with the alliance could arrive in between
  Server.AlterResponses(MakeAllianceResponse({}));
  const auto requested = [this] { return Server.Count("/alliance/getProfile"); };
  const auto isMember = [] {
    const auto inventory = Locator().Resolve<InventoryFacade>();
    return Own()->IsPlayerInAlliance() && !inventory->GetItemsByType(EPlayerItemType::Alliance).empty();
  };
  bool isAllReloaded = false;  // as after a call whose response was lost
  Locator().Resolve<ClientServices>()->ChangesLost.Add([&isAllReloaded] { isAllReloaded = true; });
  Server.InjectFault("/alliance/getProfile", Samples::Fault::Fails);
  for (int32_t i = 0; i < 2; ++i) Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(Until([&] { return requested() > 0; }));
  WaitForResponses();
  EXPECT_EQ(requested(), 1);  // one request for all lists
  EXPECT_TRUE(isMember());

  EngineRequestExecutor::TransferTimeoutSeconds = 2;
  Server.InjectFault("/alliance/getProfile", Samples::Fault::Silence);
  ASSERT_TRUE(App->FramesUntil([&] { return requested() == 2; }, 5000));
  bool isRead = false;
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels([&isRead] { isRead = true; });
  EXPECT_TRUE(Until([&isRead] { return isRead; }));
  const auto& open = Client::QuibPlatformFacade::Instance().Queue();
  EXPECT_FALSE(open.at(RequestQueue::Low).empty());  // the request has low priority, so that nothing waits for it
  EXPECT_TRUE(Until(isMember) && !Shows("ALLIANCE_KICK_FEEDBACK") && !Shows("ERROR")) << Texts();

  Server.AlterResponses({});
  Play(125);
  EXPECT_LE(requested(), 4);
  EXPECT_FALSE(isAllReloaded);
  EXPECT_TRUE(isMember());
}

TEST_F(AllianceFacadeTest, APlayerMissingInAPartialMemberListStaysAMember) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  using enum Client::TEJoinRequestState;
  for (const auto& [state, count] : {std::pair(MEMBER, 2), {NONE, 2}, {NONE, 0}}) {  // 0: the number is missing
    Server.AlterResponses([state, count, change = MakeAllianceResponse({})](Client::TBase& record) {
      change(record);
      auto* profile = dynamic_cast<Client::TGetAllianceProfileResponse*>(&record);
      if (!profile) return;
      profile->RequestState = state;
      profile->NumberOfPlayers = count;
      std::erase_if(profile->SharedAlliance->Players, [](const auto& member) { return member.Id != "ann"; });
    });
    const int32_t before = Server.Count("/alliance/getProfile");
    Play(61);
    EXPECT_EQ(Server.Count("/alliance/getProfile"), before + 1);
    EXPECT_TRUE(Own()->IsPlayerInAlliance());
  }
}

TEST_F(AllianceFacadeTest, LeavingIsNotShownAsAKick) {
  ASSERT_TRUE(CreateOwls());
  Server.AlterResponses([](Client::TBase& record) {  // the server removes the item of the alliance that the player left
    auto* reply = dynamic_cast<Client::TResponseWrapper*>(&record);
    if (!reply || !reply->ModifiedPlayerModels.IsSet()) return;
    auto& alliances = reply->ModifiedPlayerModels->PlayerAllianceListResponse->PlayerAllianceList;
    if (alliances.empty()) return;
    reply->RemovedModelIds.insert(alliances[0].Id);
    alliances.clear();
  });
  bool hasLeft = false;
  Own()->LeaveDisbandAlliance([&hasLeft] { hasLeft = true; });
  ASSERT_TRUE(Until([&hasLeft] { return hasLeft; }));
  Play(2);
  EXPECT_EQ(Changes, (std::vector{EAllianceChangeType::Created, EAllianceChangeType::LeaveOrDisband}));
  EXPECT_FALSE(Shows("ALLIANCE_KICK_FEEDBACK") || Own()->IsPlayerInAlliance());
}

TEST_F(AllianceFacadeTest, LeavingOnAnotherDeviceAppliesHereToo) {
  ASSERT_TRUE(CreateOwls());
  Server.Player()->Of<Membership>() = {"", "Owls", Client::TEStateInAlliance::LEFT};
  bool hasLeft = false;
  Own()->LeaveDisbandAlliance([&hasLeft] { hasLeft = true; });
  EXPECT_TRUE(Until([&hasLeft] { return hasLeft; }));
  WaitForResponses();
  EXPECT_FALSE(Own()->IsPlayerInAlliance() || Shows("ERROR") || Shows("ALLIANCE_KICK_FEEDBACK")) << Texts();
}

TEST_F(AllianceFacadeTest, AMoveOnAnotherDeviceAppliesHereToo) {
  ASSERT_TRUE(CreateOwls());
  ASSERT_TRUE(Subscribe("Owls"));
  Morvent::UIManager::Instance().DisableLayer(1);  // closes the welcome message
  {
    auto world = Server.World();
    world->Of<Samples::Alliances>().ById["Foxes"].Facts.AllianceId = "Foxes";
    world->Players.begin()->second.Of<Membership>() = {"Foxes", "Foxes", Client::TEStateInAlliance::JOINED, 1};
  }
  const auto expectOnly = [this](EAllianceChangeType change) {
    for (int32_t i = 0; i < 2; ++i) Own()->RequestRefreshedAlliance(), WaitForResponses();
    EXPECT_EQ(std::exchange(Changes, {}), std::vector{change}) << "the change must be reported once";
  };
  Changes.clear();
  expectOnly(EAllianceChangeType::Joined);
  EXPECT_FALSE(IsReceived("Owls"));
  EXPECT_FALSE(Shows("ALLIANCE_CREATED")) << "the welcome was already shown on the other device";
  Server.Player()->Of<Membership>() = {"", "", Client::TEStateInAlliance::LEFT};
  expectOnly(EAllianceChangeType::LeaveOrDisband);
}

TEST_F(AllianceFacadeTest, AnUnconfirmedMessageIsReportedUnlessThePlayerHasLeft) {
  ASSERT_TRUE(CreateOwls());
  ASSERT_TRUE(Subscribe("Owls"));
  WaitForResponses();
  int32_t failures = 0;
  Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>([&failures](const auto&) { ++failures; });
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const auto say = [this](const char* words) {
    Server.InjectFault("/chat/saveMessage", Samples::Fault::Silence);
    Locator().Resolve<ChatFacade>()->SendChatMessage("presence-alliance-Owls", words);
  };
  say("Hello?");
  App->Frame(2);  // longer than the timeout
  EXPECT_TRUE(Until([&failures] { return failures == 1; }));
  say("Goodbye!");
  Own()->LeaveDisbandAlliance({});
  ASSERT_TRUE(Until([] { return !Own()->IsPlayerInAlliance(); }));
  WaitForResponses();
  EXPECT_EQ(failures, 1);
}

TEST_F(AllianceFacadeTest, TheHubIsTrackedEvenWithoutEvents) {
  struct : Kestrix::Analytics::SilentEventApi {
    void TrackUI(const Kestrix::Analytics::UIEvent& event, const Kestrix::Analytics::Parameters&) override {
      if (event.ScreenName == "alliance_hub") Reported += event.ScreenContent.value_or("") + ";";
    }
    std::string Reported;
  } publisher;
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TListAllianceCheckInEventAndState*>(&record)) *response = {};
  });
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = publisher;
  ASSERT_TRUE(CreateOwls());
  WaitForResponses();
  Own()->OpenAllianceUI();
  Play(1);
  EXPECT_EQ(publisher.Reported, "[  ];");
}

TEST_F(AllianceFacadeTest, SwitchingBetweenTheRankingsRequestsThemOnce) {
  WaitForResponses();
  Play(6);
  const int32_t before = Server.Count("/alliance/getLeaderboard");
  int32_t reportCount = 0;
  for (int32_t i = 0; i < 20; ++i) {
    Own()->GetAllianceLeaderboard(i % 2 == 0,
                                  [&reportCount](const auto& rows) { reportCount += rows.empty() ? 0 : 1; });
    if (i % 5 == 4) WaitForResponses();
  }
  EXPECT_EQ(reportCount, 20);
  EXPECT_EQ(Server.Count("/alliance/getLeaderboard"), before + 2);
  Play(6);
  Own()->GetAllianceLeaderboard(true, {});
  WaitForResponses();
  EXPECT_EQ(Server.Count("/alliance/getLeaderboard"), before + 3);
}

TEST_F(AllianceFacadeTest, LeavingAnAllianceUnsubscribesFromItsChannel) {
  ASSERT_TRUE(CreateOwls());
  SetMembers({{"ann", Role::Leader}}, Role::Member);
  Server.World()->Of<Samples::Alliances>().ById["Foxes"].Facts.AllianceId = "Foxes";
  ASSERT_TRUE(Subscribe("Owls"));
  Own()->SwitchAlliance("Foxes", {}, {});
  EXPECT_TRUE(Until([] { return !IsReceived("Owls"); }));
  ASSERT_TRUE(Subscribe("Foxes"));
  Own()->LeaveDisbandAlliance({});
  EXPECT_TRUE(Until([] { return !IsReceived("Foxes"); }));
  EXPECT_EQ(Own()->GetCurrentAllianceId(), "");
}

TEST_F(AllianceFacadeTest, AFailedInvitationDoesNotHideALaterAdmission) {
  Own()->OnAllianceChanged.Add([this](EAllianceChangeType change) { Changes.push_back(change); });
  bool isRefused = false;
  Own()->AcceptAllianceInvite("one that has run out", {}, [&isRefused] { isRefused = true; });
  ASSERT_TRUE(Until([&isRefused] { return isRefused; }));
  WaitForResponses();  // then all items are loaded again
  {
    auto world = Server.World();
    world->Of<Samples::Alliances>().ById["Owls"].Facts.AllianceId = "Owls";
    world->Players.begin()->second.Of<Membership>() = {"Owls", "", Client::TEStateInAlliance::JOINED, 1};
  }
  Play(61);  // the game asks each minute, even if the player has never had an alliance
  EXPECT_EQ(Changes, std::vector{EAllianceChangeType::Joined});
}

TEST_F(AllianceFacadeTest, LeavingSucceedsIfTheServersDataHasNoAllianceAnyMore) {
  ASSERT_TRUE(CreateOwls());
  Server.InjectFault("/alliance/leave", Samples::Fault::Broken);
  bool hasLeft = false;
  Own()->LeaveDisbandAlliance([&hasLeft] { hasLeft = true; });
  const auto isOut = [this] { return Server.Player()->Of<Membership>().State == Client::TEStateInAlliance::LEFT; };
  // Only a few frames, so that the game doesn't ask about the membership before the server has ended it.
  for (int32_t i = 0; i < 5000 && !isOut(); ++i) {
    if (i % 100 == 0) App->Frame();
    usleep(200);
  }
  ASSERT_TRUE(isOut());
  Server.AlterResponses(MakeAllianceResponse({}));
  EXPECT_TRUE(Until([&hasLeft] { return hasLeft; }));
  EXPECT_FALSE(Own()->PlayerItemAlliance);

  Morvent::UIManager::Instance().DisableLayer(1);  // closes the welcome message
  Server.World()->Of<Samples::Alliances>().ById["Foxes"].Facts.AllianceId = "Foxes";
  bool hasJoined = false;
  Own()->JoinAlliance("Foxes", [&hasJoined] { hasJoined = true; }, {});
  EXPECT_TRUE(Until([&hasJoined] { return hasJoined; }));
  Server.AlterResponses({});
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  EXPECT_TRUE(Until([] { return Own()->IsPlayerInAlliance(); }));
  EXPECT_FALSE(Shows("ALLIANCE_CREATED")) << "the screen for joining has already shown the welcome";
}

// ---- Members

struct Action {
  const char* Name;
  void (AllianceFacade::*Do)(const std::string& memberId);
  Role Own, Before, After;  // Unknown: not a member any more
};
static const Action _actions[] = {
    {"a co-leader promotes an officer", &AllianceFacade::PromoteAllianceMember, Role::Coleader, Role::Officer,
     Role::Coleader},
    {"an officer promotes an officer", &AllianceFacade::PromoteAllianceMember, Role::Officer, Role::Officer,
     Role::Officer},
    {"a member promotes nobody", &AllianceFacade::PromoteAllianceMember, Role::Member, Role::Member, Role::Member},
    {"the leader gives way to another", &AllianceFacade::PromoteAllianceMember, Role::Leader, Role::Coleader,
     Role::Leader},
    {"a co-leader demotes an officer", &AllianceFacade::DemoteAllianceMember, Role::Coleader, Role::Officer,
     Role::Member},
    {"nobody demotes a member", &AllianceFacade::DemoteAllianceMember, Role::Leader, Role::Member, Role::Member},
    {"an officer kicks a member", &AllianceFacade::KickAllianceMemberWithConfirmationPopup, Role::Officer, Role::Member,
     Role::Unknown},
    {"nobody kicks an officer", &AllianceFacade::KickAllianceMemberWithConfirmationPopup, Role::Leader, Role::Officer,
     Role::Officer},
};

TEST_F(AllianceFacadeTest, RankChangesShowAtOnceAndAreUndoneIfRefused) {
  static constexpr int32_t numbers[] = {0, 4, 1, 2, -1, -1};
  ASSERT_TRUE(CreateOwls());
  for (const Action& action : _actions) {
    for (const bool isRefused : {false, true}) {
      SCOPED_TRACE(std::string(action.Name) + (isRefused ? ", refused" : ""));
      SetMembers({{"ben", action.Before}}, action.Own);
      if (isRefused) Server.Refuse("/alliance/", Client::TECustomErrorType::ERROR_ALLIANCE_INVALID_PERMISSION);
      ((*Own()).*action.Do)("ben");
      Confirm();
      const auto ben = Own()->FindPlayerInAlliance("ben");
      EXPECT_EQ(ben ? ben->Role() : Role::Unknown, action.After);
      const Role end = isRefused ? action.Before : action.After;
      EXPECT_TRUE(Until([&] { return RoleAtServer("ben") == numbers[int32_t(end)]; }));
      EXPECT_TRUE(Until([&] {
        const auto shown = Own()->FindPlayerInAlliance("ben");
        return (shown ? shown->Role() : Role::Unknown) == end;
      }));
      EXPECT_TRUE(Until([] { return !Shows("BLOCKER_LOADING"); }));
      Server.ClearFaults();
    }
  }
}

TEST_F(AllianceFacadeTest, ConfirmingARankChangeAfterLosingTheAllianceDoesNothing) {
  for (const auto path :
       {&AllianceFacade::PromoteAllianceMember, &AllianceFacade::KickAllianceMemberWithConfirmationPopup}) {
    ASSERT_TRUE(CreateOwls());
    const bool isPromotion = path == &AllianceFacade::PromoteAllianceMember;
    SetMembers({{"ben", isPromotion ? Role::Coleader : Role::Member}}, Role::Leader);
    ((*Own()).*path)("ben");
    Server.Player()->Of<Membership>() = {};
    Server.World()->Of<Samples::Alliances>().ById.erase("Owls");
    Server.AlterResponses(MakeAllianceResponse({}));
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    ASSERT_TRUE(Until([] { return !Own()->IsPlayerInAlliance(); }));
    Server.AlterResponses({});
    Confirm();
    Play(1);
    EXPECT_EQ(Server.Count("/alliance/promoteMember") + Server.Count("/alliance/kick"), 0);
  }
}

TEST_F(AllianceFacadeTest, TheAllianceIsRefreshedEachMinuteDespiteFailures) {
  ASSERT_TRUE(CreateOwls());
  auto requested = [this] { return Server.Count("/playermodel/listPlayerModelsByIds"); };
  Server.Refuse("/playermodel/listPlayerModelsByIds", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 2);
  int32_t before = requested();
  Play(60 * 5);
  EXPECT_NEAR(requested() - before, 5, 1);

  WaitForResponses();
  before = requested();
  auto& calls = Client::QuibPlatformFacade::Instance();
  calls.Suspend();  // no response comes
  Play(60 * 5);
  calls.Resume();
  WaitForResponses();
  EXPECT_LE(requested() - before, 2);
}

// ---- Other alliances, and events

TEST_F(AllianceFacadeTest, AlliancesAreRecommendedInPagesAndFoundByThreeLetters) {
  std::vector<SearchAllianceResult> all(12);
  for (size_t i = 0; i < all.size(); ++i) all[i].Id = std::to_string(i);
  Own()->UpdateCachedRecommendedAlliances(all, 5);
  std::string pages;
  for (int32_t i = 0; i < 4; ++i) {
    for (const auto& alliance : Own()->GetRecommendedAlliances()) pages += alliance->Id + " ";
    pages += "| ";
  }
  EXPECT_EQ(pages, "0 1 2 3 4 | 5 6 7 8 9 | 10 11 0 1 2 | | ");
  Own()->UpdateCachedRecommendedAlliances(all, 0);  // the server doesn't say how many alliances are on a page
  EXPECT_EQ(Own()->GetRecommendedAlliances().size(), all.size());
  EXPECT_TRUE(Own()->GetRecommendedAlliances().empty());

  std::optional<EClientErrorType> error;
  const Engine::Callback<void(const AllianceErrorNotificationMessage&)> listener = [&error](const auto& message) {
    error = message.EClientErrorType;
  };
  Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>(listener);
  Own()->DoSearchAlliances(" ab ", {});
  EXPECT_EQ(error, EClientErrorType::AllianceSearchQueryMinLength);
  Morvent::MessageRouter::RemoveListener<AllianceErrorNotificationMessage>(listener);
}

TEST(AllianceEventTest, TheScoreDeterminesTheRewardTier) {
  SharedItemAllianceEvent event;
  auto tierAt = [&event](int32_t score) {
    event.TotalScore = score;
    const auto tier = AllianceFacade::GetCurrentAllianceEventRewardTier(event, {600, 100, 300});
    return std::tuple(tier.Level, tier.StartScore, tier.CurrentScore, tier.EndScore, tier.IsLastTier);
  };
  EXPECT_EQ(tierAt(0), std::tuple(0, 0, 0, 100, false));
  EXPECT_EQ(tierAt(300), std::tuple(2, 300, 300, 600, false));
  EXPECT_EQ(tierAt(900), std::tuple(3, 600, 600, 600, true));
}

}  // namespace
}  // namespace Quib
