// The server's responses to requests about alliances.
#include "app/samples/server/Alliances.h"
#include "protocol/alliance_check_in.h"
#include "source/Features/Alliance/AllianceCheckInService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/app/samples/server/Alliance/AllianceCalls.h"

namespace Quib {
namespace {

using Refusal = Client::TECustomErrorType;

struct AllianceCallsTest : AllianceCalls {};

TEST_F(AllianceCallsTest, EachRefusedCallFailsOnceAndShowsAtMostOneMessage) {
  auto reason = [this](EAllianceRequestError error) { Told += Engine::EnumName(error); };
  auto profile = [this](const SearchAllianceResult& found) { Told += found.IsValidResult ? "valid" : found.Id; };
  struct {
    const char* Path;
    Refusal Type;
    std::function<void()> Call;
    const char* Answer;
    int32_t Popups;
  } cases[] = {
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_PLAYER_NOT_FOUND,  // ben has already left
       [&] { Alliance->KickAlliance("ben", Tells("done"), Tells("gone")); }, "gone", 0},
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_INVALID_KICK,
       [&] { Alliance->KickAlliance("ben", Tells("done"), Tells("refused")); }, "refused", 1},
      {"/alliance/join", Refusal::ERROR_ALLIANCE_IS_FULL,
       [&] { Alliance->JoinAlliance("Owls", Tells("done"), Tells("full")); }, "full", 1},
      {"/alliance/switch", Refusal::ERROR_ALLIANCE_IN_WAR,
       [&] { Alliance->RequestSwitchAlliance("Owls", Tells("done"), Tells("at war")); }, "at war", 1},
      {"/alliance/acceptJoin", Refusal::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED,
       [&] { Alliance->AcceptJoinRequest("ben", {}, reason); }, "ErrorAllianceRequestAlreadyProcessed", 0},
      {"/alliance/declineJoin", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION,
       [&] { Alliance->DeclineJoinRequest("ben", {}, reason); }, "Default", 0},
      {"/alliance/getProfile", Refusal::ERROR_ALLIANCE_UNAVAILABLE,
       [&] { Alliance->FindAllianceById("Owls", profile); }, "Owls", 1},
  };
  for (const auto& one : cases) {
    Popups = 0;
    Server.Refuse(one.Path, one.Type);
    one.Call();
    EXPECT_EQ(Answer(), one.Answer) << one.Path;
    App->Frames(3);
    EXPECT_EQ(Told, "") << one.Path;
    EXPECT_EQ(Popups, one.Popups) << one.Path;
    Morvent::UIManager::Instance().DisableLayer(2);
  }
}

TEST_F(AllianceCallsTest, AFounderPaysLeadsAndAcceptsRequestsToJoin) {
  auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  Found("Owls");
  EXPECT_EQ(gold(), before - 1000);
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    Client::TJoinRequest& request = world->Of<Samples::Alliances>().ById.at("Owls").Requests.emplace_back();
    request.PlayerId = ben.Id;
    request.PlayerName = "Ben";
  }
  Alliance->RequestAllianceJoinRequestList(
      0, [this](const auto& requests) { Told = requests.empty() ? "nobody" : requests[0]->Name; }, {});
  EXPECT_EQ(Answer(), "Ben");
  Alliance->AcceptJoinRequest("ben", [this](int32_t players) { Told = std::to_string(players); }, {});
  EXPECT_EQ(Answer(), "2");
  Alliance->GetAllianceLeaderboard(false, [this](const auto& rows, const auto& own) {
    Told = std::to_string(rows.size()) + own->AllianceName + std::to_string(own->RankPosition);
  });
  EXPECT_EQ(Answer(), "7Owls7");
}

TEST_F(AllianceCallsTest, ACallWhoseResponseIsLostTakesEffectOnce) {
  const auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  Server.Spoil("/recipe/processCreateAllianceRecipe", Samples::Mishap::Broken);
  Found("Owls");
  EXPECT_EQ(gold(), before - 1000);

  Client::TAlliancePlayer ben;
  ben.Id = "ben";
  ben.Role = 2;  // a member
  Server.World()->Of<Samples::Alliances>().ById.at("Owls").Facts.Players.push_back(ben);
  Server.Spoil("/alliance/promoteMember", Samples::Mishap::Broken);
  Alliance->Promote("ben", Tells("done"), Tells("unknown"));
  EXPECT_EQ(Answer(), "unknown");
  // An officer, so only one rank higher.
  EXPECT_EQ(Server.World()->Of<Samples::Alliances>().ById.at("Owls").Facts.Players[1].Role, 1);

  UntilAnswered();  // the lost response is only reported after the player's items were loaded
  Popups = 0;
  Server.Spoil("/alliance/leave", Samples::Mishap::Broken);
  Alliance->LeaveDisbandAlliance(Tells("done"), Tells("refused"));
  EXPECT_EQ(Answer(), "done");
  Server.Spoil("/alliance/join", Samples::Mishap::Broken);
  Alliance->JoinAlliance("Owls", Tells("done"), Tells("refused"));
  EXPECT_EQ(Answer(), "done");
  Alliance->JoinAlliance("Owls", Tells("done"), Tells("refused"));  // the player is already a member
  EXPECT_EQ(Answer(), "refused");
  EXPECT_EQ(Popups, 1);
}

TEST_F(AllianceCallsTest, ACheckInsRewardCanBeClaimedTheNextDay) {
  Found("Owls");
  auto checkIns = Service<AllianceCheckInService>();
  auto state = [this](const Client::TAllianceCheckInEventState& now) {
    Told = Client::TEAllianceCheckInActionState(now.ClaimState) == Client::TEAllianceCheckInActionState::DONE ? "paid"
                                                                                                              : "there";
  };
  checkIns->GetCheckInEvents([this](const auto& events) { Told = events.at(0).EventConfig->Id; }, {});
  const std::string event = Answer();
  checkIns->RequestClaimOrCheckIn(event, state, Tells("refused"));
  EXPECT_EQ(Answer(), "there");
  Server.TurnTime(24 * 60 * 60 * 1000);
  const auto owned = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = owned();
  Server.Spoil("/allianceCheckIn/claimAndCheckIn", Samples::Mishap::Broken);
  checkIns->RequestClaimOrCheckIn(event, state, Tells("unknown"));
  EXPECT_EQ(Answer(), "unknown");
  EXPECT_GT(owned(), before);
  checkIns->GetCheckInEventState(event, state, Tells("refused"));
  EXPECT_EQ(Answer(), "paid");
}

}  // namespace
}  // namespace Quib
