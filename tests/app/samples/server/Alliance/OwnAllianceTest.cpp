// The player's own alliance by taps: its members, requests to join, and leaving it.
#include "app/samples/server/Alliances.h"
#include "protocol/error_codes.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/Members/JoinedAllianceDetailsMemberViewModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/app/samples/server/Alliance/AllianceGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Samples::Fault;

struct OwnAllianceTest : AllianceGame {
  void Enter(const char* page) {
    The<AllianceFacade>()->OpenAllianceUI();
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_JOINED_ACTIVITIES"); })) << Texts();
    Wait();
    Tap(page);
    Rest();
  }
  void CreateAllianceAndOpen(const char* page, EAlliancePolicy policy = EAlliancePolicy::InviteOnly) {
    Service<AllianceServiceOnline>()->CreateAlliance(
        "alliance", "recipe_alliance", {.Name = "Night Owls", .Description = "We fly at night.", .Policy = policy},
        MakeCallback("done"), {});
    ASSERT_EQ(AwaitCallback(), "done");
    ASSERT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_CREATED"); }));
    Morvent::UIManager::Instance().DisableLayer(1);
    Wait();
    Enter(page);
  }
  std::string SavedMembers() {
    std::string members;
    const auto alliances = Server.World().Of<Samples::Alliances>();
    for (const auto& member : alliances->ById.at("Night Owls").Facts.Players) {
      members += std::string(member.Name) + std::to_string(member.Role) + " ";
    }
    return members;
  }
};

TEST_F(OwnAllianceTest, TheLeaderAcceptsPromotesAndRemovesMembers) {
  CreateAllianceAndOpen("Members");
  EXPECT_TRUE(CanRead("Members: 1/50")) << Texts();
  Tap("Requests");
  Wait();
  Server.InjectFault("/alliance/acceptJoin", Fault::Broken);
  Tap("Accept", "Tove");
  Rest();
  Server.InjectFault("/alliance/declineJoin", Fault::Broken);
  Tap("Decline", "Ugo");
  Rest();
  EXPECT_TRUE(CanRead("2/50 members") && CanRead("Declined")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("Members: 2/50") && CanRead("Tove")) << Texts();
  EXPECT_EQ(SavedMembers(), "Robin0 Tove2 ");

  Tap("Tove");
  Wait();
  EXPECT_FALSE(CanTap("Demote"));
  Tap("Promote");
  Rest();
  EXPECT_EQ(SavedMembers(), "Robin0 Tove1 ");
  Tap("Tove");
  Wait();
  EXPECT_FALSE(CanTap("Kick"));
  Tap("Demote");
  Rest();
  Tap("Tove");
  Wait();
  Tap("Kick");
  Wait();
  Tap("Kick");  // the game has asked for confirmation
  Rest();
  EXPECT_EQ(SavedMembers(), "Robin0 ");
  EXPECT_TRUE(CanRead("Members: 1/50") && !CanRead("Tove")) << Texts();

  Tap("Robin");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("PLAYER_PROFILE"); }));  // the own row has no member commands
}

TEST_F(OwnAllianceTest, NewRequestsAppearWhileTheScreenIsOpen) {
  CreateAllianceAndOpen("Members", EAlliancePolicy::Open);
  Service<AllianceServiceOnline>()->EditAlliance(Own(), {.Name = "Night Owls", .Policy = EAlliancePolicy::InviteOnly},
                                                 MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  Tap("Requests");
  Rest();
  EXPECT_TRUE(CanRead("Tove") && !CanRead("No requests right now.")) << Texts();
}

TEST_F(OwnAllianceTest, ARequestsRowShowsItsResult) {
  CreateAllianceAndOpen("Members");
  Tap("Requests");
  Wait();
  Server.InjectFault("/alliance/acceptJoin", Fault::Refused);
  Tap("Accept", "Tove");
  Rest();
  EXPECT_TRUE(CanRead("Your answer didn't get through. Try again!")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(Shows("ALLIANCE_POPUP_REQUEST_LIST"));

  Server.Refuse("/alliance/acceptJoin", Client::TECustomErrorType::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED);
  Tap("Accept", "Tove");
  Rest();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("Someone else has already declined this request.")) << Texts();

  Server.InjectFault("/alliance/declineJoin", Fault::Refused);
  Tap("Decline", "Ugo");
  Rest();
  EXPECT_FALSE(CanRead("Declined")) << Texts();
  Server.RunAsPlayer([](Samples::ServerCall& call) {  // another officer has already answered the request
    Samples::Alliance& alliance = Samples::OwnAlliance(call);
    alliance.Facts.Players.emplace_back().Id = "resident_Ugo";
    alliance.Requests.clear();
  });
  Tap("Decline", "Ugo");
  Rest();
  EXPECT_TRUE(CanRead("This player is already in your alliance.")) << Texts();
}

TEST_F(OwnAllianceTest, RequestsAreNotShownInAnotherAlliance) {
  CreateAllianceAndOpen("Members");
  EXPECT_TRUE(The<AllianceFacade>()->HasOpenRequestsToJoin());
  The<AllianceFacade>()->LeaveDisbandAlliance({});
  Rest();
  The<AllianceFacade>()->CreateAlliance({.Name = "Larks"}, {}, {});
  Rest();
  ASSERT_EQ(Own(), "Larks");
  Tap("Go to alliance");
  Rest();
  Tap("Members");
  Rest();
  Tap("Requests");
  Rest();
  EXPECT_TRUE(CanRead("No requests right now.")) << Texts();
}

// Tove was removed before, and asks to join again.
TEST_F(OwnAllianceTest, ARemovedPlayerIsAcceptedAgainOnlyAfterConfirmation) {
  CreateAllianceAndOpen("Members");
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::OwnAlliance(call).Facts.BannedPlayers.insert("resident_Tove"); });
  The<AllianceFacade>()->RequestRefreshedAlliance();
  Rest();
  Tap("Requests");
  Wait();
  for (const char* button : {"Cancel", "Welcome!"}) {
    Tap("Accept", "Tove");
    Wait();
    EXPECT_TRUE(CanRead("Kicked before")) << Texts();
    EXPECT_EQ(SavedMembers(), "Robin0 ");
    Tap(button);
    Rest();
    EXPECT_TRUE(Shows("ALLIANCE_POPUP_REQUEST_LIST"));
  }
  EXPECT_EQ(SavedMembers(), "Robin0 Tove2 ");
}

TEST_F(OwnAllianceTest, AMemberCanScrollThroughFiftyMembersAndLeave) {
  The<AllianceFacade>()->JoinAlliance("Foxes", {}, {});
  WaitForResponses();
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    auto& members = Samples::OwnAlliance(call).Facts.Players;
    while (members.size() < 50) {
      members.push_back(members[members.size() - 3]);
      members.back().Id = "guest " + std::to_string(members.size());
      members.back().Name = "The Great Wanderer " + std::to_string(members.size());
    }
  });
  The<AllianceFacade>()->RequestRefreshedAlliance();
  Enter("Members");
  EXPECT_TRUE(CanRead("Members: 50/50") && CanRead("Ravi") && !CanTap("Requests")) << Texts();
  Tap("Trophies");
  Wait();
  Tap("Role");
  Wait();
  EXPECT_TRUE(CanRead("Vera")) << Texts();
  Tap("Vera");
  Rest();
  EXPECT_TRUE(Shows("PLAYER_PROFILE"));
  PressBackKey();
  Wait();
  Tap("Manage");
  Wait();
  EXPECT_TRUE(CanRead("[FOX] Foxes") && CanRead("50/50")) << Texts();
  Server.InjectFault("/alliance/leave", Fault::Refused);
  for (const bool isHome : {false, true}) {
    Tap("Leave");
    Wait();
    EXPECT_TRUE(CanRead("Leave your alliance?")) << Texts();
    Tap("Yes");
    Rest();
    for (const char* button : {"OK", "Retry"}) {
      if (CanTap(button)) Tap(button);
      Rest();
    }
    EXPECT_EQ(IsHome(), isHome) << Texts();
  }
}

TEST_F(OwnAllianceTest, AMembersProfileCanBeOpenedAndTheMemberRemoved) {
  CreateAllianceAndOpen("Members");
  Tap("Requests");
  Wait();
  Tap("Accept", "Vanja");
  Rest();
  PressBackKey();
  Wait();
  Tap("Roles");
  Wait(1);
  EXPECT_TRUE(CanRead("Who can do what") && CanRead("Co-leader")) << Texts();
  PressBackKey();
  Wait();

  const auto member = The<AllianceFacade>()->FindPlayerInAlliance("resident_Vanja");
  for (const char* button : {"Cancel", "Kick"}) {
    Morvent::UIManager::Instance().ChangeState("ALLIANCE_PLAYER_INFO", member);
    Wait();
    EXPECT_TRUE(CanRead("Vanja") && CanRead("Member") && CanRead("207")) << Texts();
    Tap("Kick");
    Wait();
    Tap(button);
    Rest();
  }
  EXPECT_EQ(SavedMembers(), "Robin0 ");
  EXPECT_TRUE(!Shows("ALLIANCE_KICKOUT") && CanRead("Members: 1/50")) << Texts();
}

// The screen shows the alliance when the player is removed from it.
TEST_F(OwnAllianceTest, ARemovedPlayerIsSentHome) {
  CreateAllianceAndOpen("Manage");
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::OwnAlliance(call).Facts.Players.clear();
    auto& membership = call.Player().Of<Samples::Membership>();
    membership.AllianceId.clear();
    membership.State = Client::TEStateInAlliance::KICKED;
  });
  The<AllianceFacade>()->RequestRefreshedAlliance();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("You were kicked"); })) << Texts();
  Wait(1);
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
}

// Simulates a restarted server that has lost all newly founded alliances.
TEST_F(OwnAllianceTest, APlayerOfADissolvedAllianceIsSentHome) {
  CreateAllianceAndOpen("Members");
  Server.World().Of<Samples::Alliances>()->ById.erase("Night Owls");
  *Server.Player().Of<Samples::Membership>() = {};
  The<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("You were kicked"); })) << Texts();
  Wait(1);
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
  EXPECT_EQ(Own(), "");
}

TEST_F(OwnAllianceTest, RandomTapsAndErrorsKeepTheMembersInSync) {
  static const std::vector<std::string> buttons{
      "Members", "Manage", "Requests", "Accept",   "Decline", "Refresh",   "Tove",   "Ugo",   "Vanja",
      "Promote", "Demote", "Profile",  "Trophies", "Level",   "Kick",      "Cancel", "Close", "OK",
      "Retry",   "Roles",  "Robin",    "Edit",     "Save",    "Last seen", "No",     "Chat"};
  static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
  CreateAllianceAndOpen("Members");
  ForEachLife(1, 30, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t tap = 0; tap < 200; ++tap) {
      if (random() % 20 == 0) Server.InjectFault("/alliance/", faults[random() % std::size(faults)]);
      story += TapAnything(random, buttons);
      if (random() % 3 == 0) Wait();
      if (!The<AllianceFacade>()) GoHome();  // some failures restart the game
      if (!Shows("ALLIANCE_JOINED_ACTIVITIES") && Own() == "Night Owls") The<AllianceFacade>()->OpenAllianceUI();
    }
    Server.ClearFaults();
    for (int32_t i = 0; i < 5; ++i) {
      Rest();
      TapAt({200, 700});  // closes an open list
      for (const char* button : {"OK", "Retry", "Close", "Cancel", "No"}) {
        if (CanTap(button)) Tap(button);
      }
    }
    if (Own().empty()) return;  // the taps have disbanded the alliance
    The<AllianceFacade>()->OpenAllianceUI();
    The<AllianceFacade>()->RequestRefreshedAlliance();
    Rest();
    ASSERT_TRUE(CanTap("Members")) << story << ": " << Texts();
    Tap("Members");
    Rest();
    for (const auto& member : Server.World().Of<Samples::Alliances>()->ById.at("Night Owls").Facts.Players) {
      EXPECT_TRUE(CanRead(member.Name)) << std::string(member.Name) << story << ": " << Texts();
    }
  });
}

TEST_F(OwnAllianceTest, ARowShowsTheMembersDonations) {
  CreateAllianceAndOpen("Members");
  const auto rows = Engine::Scenes::FindAll<JoinedAllianceDetailsMemberViewModel>();
  ASSERT_FALSE(rows.empty());
  const struct {
    int32_t Place, Score;
    const char* Rank;
    bool HasPlate;
  } cases[] = {{0, 5, "alliance_player_rank_top_3", true},
               {2, 5, "alliance_player_rank_top_3", true},
               {3, 5, "alliance_player_rank_top_10", true},
               {9, 5, "alliance_player_rank_top_10", true},
               {10, 5, "alliance_player_rank_top_20", false},
               {19, 5, "alliance_player_rank_top_20", false},
               {20, 5, "-", false},
               {0, 0, "-", false}};
  for (const auto& expected : cases) {
    const auto member = std::make_shared<AlliancePlayer>(*The<AllianceFacade>()->PlayerItemAlliance->Leader);
    member->ContributionsRank = expected.Place;
    member->CurrentEventContribution = expected.Score;
    rows[0]->SetData(member);
    EXPECT_EQ(rows[0]->Rank, expected.Rank) << expected.Place;
    EXPECT_EQ(rows[0]->RankHasShadow, expected.HasPlate) << expected.Place;
  }
}

}  // namespace
}  // namespace Quib
