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
  auto reason = [this](EAllianceRequestError error) { CallbackLog += Engine::EnumName(error); };
  auto profile = [this](const SearchAllianceResult& found) { CallbackLog += found.IsValidResult ? "valid" : found.Id; };
  struct {
    const char* Path;
    Refusal Type;
    std::function<void()> Call;
    const char* Response;
    int32_t Popups;
  } cases[] = {
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_PLAYER_NOT_FOUND,  // ben has already left
       [&] { Alliance->KickAlliance("ben", MakeCallback("done"), MakeCallback("gone")); }, "gone", 0},
      {"/alliance/kick", Refusal::ERROR_ALLIANCE_INVALID_KICK,
       [&] { Alliance->KickAlliance("ben", MakeCallback("done"), MakeCallback("refused")); }, "refused", 1},
      {"/alliance/join", Refusal::ERROR_ALLIANCE_IS_FULL,
       [&] { Alliance->JoinAlliance("Owls", MakeCallback("done"), MakeCallback("full")); }, "full", 1},
      {"/alliance/switch", Refusal::ERROR_ALLIANCE_IN_WAR,
       [&] { Alliance->RequestSwitchAlliance("Owls", MakeCallback("done"), MakeCallback("at war")); }, "at war", 1},
      {"/alliance/acceptJoin", Refusal::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED,
       [&] { Alliance->AcceptJoinRequest("ben", {}, reason); }, "ErrorAllianceRequestAlreadyProcessed", 0},
      {"/alliance/declineJoin", Refusal::ERROR_ALLIANCE_INVALID_PERMISSION,
       [&] { Alliance->DeclineJoinRequest("ben", {}, reason); }, "Default", 0},
      {"/alliance/getProfile", Refusal::ERROR_ALLIANCE_UNAVAILABLE,
       [&] { Alliance->FindAllianceById("Owls", profile); }, "Owls", 1},
  };
  for (const auto& refused : cases) {
    Popups = 0;
    Server.Refuse(refused.Path, refused.Type);
    refused.Call();
    EXPECT_EQ(AwaitCallback(), refused.Response) << refused.Path;
    App->Frames(3);
    EXPECT_EQ(CallbackLog, "") << refused.Path;
    EXPECT_EQ(Popups, refused.Popups) << refused.Path;
    Morvent::UIManager::Instance().DisableLayer(2);
  }
}

TEST_F(AllianceCallsTest, AFounderPaysLeadsAndAcceptsRequestsToJoin) {
  auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  CreateAlliance("Owls");
  EXPECT_EQ(gold(), before - 1000);
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    Client::TJoinRequest& request = world->Of<Samples::Alliances>().ById.at("Owls").Requests.emplace_back();
    request.PlayerId = ben.Id;
    request.PlayerName = "Ben";
  }
  Alliance->RequestAllianceJoinRequestList(
      0, [this](const auto& requests) { CallbackLog = requests.empty() ? "nobody" : requests[0]->Name; }, {});
  EXPECT_EQ(AwaitCallback(), "Ben");
  Alliance->AcceptJoinRequest("ben", [this](int32_t players) { CallbackLog = std::to_string(players); }, {});
  EXPECT_EQ(AwaitCallback(), "2");
  Alliance->GetAllianceLeaderboard(false, [this](const auto& rows, const auto& own) {
    CallbackLog = std::to_string(rows.size()) + own->AllianceName + std::to_string(own->RankPosition);
  });
  EXPECT_EQ(AwaitCallback(), "7Owls7");
}

TEST_F(AllianceCallsTest, ACallWhoseResponseIsLostTakesEffectOnce) {
  const auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = gold();
  Server.InjectFault("/recipe/processCreateAllianceRecipe", Samples::Fault::Broken);
  CreateAlliance("Owls");
  EXPECT_EQ(gold(), before - 1000);

  Client::TAlliancePlayer ben;
  ben.Id = "ben";
  ben.Role = 2;  // a member
  Server.World()->Of<Samples::Alliances>().ById.at("Owls").Facts.Players.push_back(ben);
  Server.InjectFault("/alliance/promoteMember", Samples::Fault::Broken);
  Alliance->Promote("ben", MakeCallback("done"), MakeCallback("unknown"));
  EXPECT_EQ(AwaitCallback(), "unknown");
  // An officer, so only one rank higher.
  EXPECT_EQ(Server.World()->Of<Samples::Alliances>().ById.at("Owls").Facts.Players[1].Role, 1);

  WaitForResponses();  // the message about the lost response appears after the items were loaded
  Popups = 0;
  Server.InjectFault("/alliance/leave", Samples::Fault::Broken);
  Alliance->LeaveDisbandAlliance(MakeCallback("done"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "done");
  Server.InjectFault("/alliance/join", Samples::Fault::Broken);
  Alliance->JoinAlliance("Owls", MakeCallback("done"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "done");
  Alliance->JoinAlliance("Owls", MakeCallback("done"), MakeCallback("refused"));  // the player is already a member
  EXPECT_EQ(AwaitCallback(), "refused");
  EXPECT_EQ(Popups, 1);
}

TEST_F(AllianceCallsTest, ACheckInsRewardCanBeClaimedTheNextDay) {
  CreateAlliance("Owls");
  auto checkIns = Service<AllianceCheckInService>();
  auto state = [this](const Client::TAllianceCheckInEventState& now) {
    CallbackLog = Client::TEAllianceCheckInActionState(now.ClaimState) == Client::TEAllianceCheckInActionState::DONE
                      ? "paid"
                      : "there";
  };
  checkIns->GetCheckInEvents([this](const auto& events) { CallbackLog = events.at(0).EventConfig->Id; }, {});
  const std::string event = AwaitCallback();
  checkIns->RequestClaimOrCheckIn(event, state, MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "there");
  Server.AdvanceTime(24 * 60 * 60 * 1000);
  const auto owned = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  const auto before = owned();
  Server.InjectFault("/allianceCheckIn/claimAndCheckIn", Samples::Fault::Broken);
  checkIns->RequestClaimOrCheckIn(event, state, MakeCallback("unknown"));
  EXPECT_EQ(AwaitCallback(), "unknown");
  EXPECT_GT(owned(), before);
  checkIns->GetCheckInEventState(event, state, MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "paid");
}

}  // namespace
}  // namespace Quib
