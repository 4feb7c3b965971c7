// Alliances of invented players: their conditions, their answers in the chat, their requests to join, and their crate.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "protocol/envelope.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/app/samples/server/Alliance/AllianceCalls.h"

namespace Quib {
namespace {

struct ResidentsTest : AllianceCalls {
  std::string ClaimCrate() {
    Alliance->ClaimActivityReward("my_alliance_crates",
                                  [this](const auto& drops) { CallbackLog = drops.empty() ? "nothing" : "a crate"; });
    return AwaitCallback();
  }
};

TEST_F(ResidentsTest, EachAllianceEnforcesItsConditions) {
  const auto refused = [this] {
    CallbackLog = Engine::EnumName(*Locator().Resolve<AllianceFacade>()->CustomErrorType);
  };
  const std::pair<const char*, const char*> cases[] = {
      {"North Wind", "ERROR_ALLIANCE_IS_FULL"},
      {"Storm Lamps", "ERROR_ALLIANCE_CANNOT_JOIN"},
      {"Iron Larks", "ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL"},
      {"The Anchor", "ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT"},
      {"Foxes", "done"},
  };
  for (const auto& [alliance, reply] : cases) {
    Alliance->JoinAlliance(alliance, MakeCallback("done"), refused);
    EXPECT_EQ(AwaitCallback(), reply) << alliance;
  }
}

TEST_F(ResidentsTest, AMessageIsAnsweredByAResident) {
  Alliance->JoinAlliance("Foxes", MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  const std::string channel = Samples::ChannelOf("Foxes");
  const auto chat = Service<ChatServiceOnline>();
  Locator().Resolve<ChatFacade>()->SubscribeToChannel(channel, true);
  ASSERT_TRUE(WaitInRealTime([&] { return chat->OnlineMember().size() > 1; }));  // some of the Foxes are online
  chat->ChatMessageReceived.Add([this](const auto&, const ChatMessage& message) {
    if (message.ChatMessageType == ChatMessageType::OtherPlayerMessage) CallbackLog += message.PlayerName;
  });
  chat->SendMessage(channel, {.PlayerId = Server.Player()->Id, .PlayerName = "Robin", .Message = "Hello"}, {});
  EXPECT_NE(AwaitCallback(), "");
}

// The chat keeps a fixed number of messages, so their count alone must not determine the answer.
TEST_F(ResidentsTest, AnswersVaryEvenIfTheHistoryIsFull) {
  Alliance->JoinAlliance("Foxes", MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  const std::string channel = Samples::ChannelOf("Foxes");
  const auto chat = Service<ChatServiceOnline>();
  {
    auto world = Server.World();
    auto& said = world->Of<Samples::ChatHistories>().ByChannel[channel].History.ChannelMessages;
    for (int32_t time = 1; time <= 300; ++time) said.emplace_back().Timestamp = time;
  }
  chat->RetrieveMessages(channel, [this](const auto&, const auto&) { CallbackLog = "read"; });
  ASSERT_EQ(AwaitCallback(), "read");
  std::set<std::string> responses;
  for (int32_t day = 0; day < 3; ++day) {
    chat->SendMessage(channel, {.Message = "Hello"}, [this](bool isKept) { CallbackLog = isKept ? "kept" : "lost"; });
    ASSERT_EQ(AwaitCallback(), "kept");
    chat->RetrieveMessages(channel, [this](const auto&, const auto& said) { CallbackLog = said.back().Message; });
    responses.insert(AwaitCallback());
  }
  EXPECT_EQ(responses.size(), 3u);
}

TEST_F(ResidentsTest, ResidentsAskToJoinAnAllianceThatTakesRequests) {
  Alliance->CreateAlliance("alliance", "recipe_alliance", {.Name = "Owls", .Policy = EAlliancePolicy::InviteOnly},
                           MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  const auto sendRequest = [this] {
    Alliance->RequestAllianceJoinRequestList(
        0, [this](const auto& requests) { CallbackLog = std::to_string(requests.size()) + requests.at(0)->Name; }, {});
    return AwaitCallback();
  };
  EXPECT_EQ(sendRequest(), "3Tove");
  Alliance->AcceptJoinRequest("resident_Tove", [this](int32_t players) { CallbackLog = std::to_string(players); }, {});
  EXPECT_EQ(AwaitCallback(), "2");
  EXPECT_EQ(sendRequest(), "2Ugo");
}

TEST_F(ResidentsTest, TheAlliancesCrateCanBeClaimedOnce) {
  Alliance->JoinAlliance("Foxes", MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  const auto inventory = Locator().Resolve<InventoryFacade>();
  const auto events = inventory->GetItemsByType<PlayerItemAllianceEvent>(EPlayerItemType::LiveOpsEvent);
  ASSERT_EQ(events.size(), 1u);
  const auto& event = events[0];
  EXPECT_EQ(event->GetCurrentState(), ELiveOpsEventState::Started);
  const auto score = [&] {
    return inventory->GetFirstOrDefaultItemByType<PlayerItemAlliance>(EPlayerItemType::Alliance)
        ->GetEvent("alliance_crates")
        ->TotalScore;
  };
  const int32_t before = score();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddCratePoints(call, 60); });
  inventory->UpdatePlayerModels({});
  EXPECT_TRUE(WaitInRealTime([&] { return score() == before + 60; }));
  EXPECT_EQ(ClaimCrate(), "nothing");  // the event hasn't ended yet
  Server.AdvanceTime(48 * 60 * 60 * 1000);
  EXPECT_EQ(ClaimCrate(), "a crate");
  EXPECT_EQ(ClaimCrate(), "nothing");
}

// The event names an even larger crate that isn't in the catalogue.
TEST_F(ResidentsTest, TheLargestCrateCanBeClaimedAsSoonAsItIsFull) {
  Alliance->JoinAlliance("Foxes", MakeCallback("done"), {});
  ASSERT_EQ(AwaitCallback(), "done");
  const auto collect = [this](int32_t total) {
    Server.RunAsPlayer([total](Samples::ServerCall& call) mutable {
      const auto crates = Samples::CratesOf(call, Samples::OwnAlliance(call));
      for (const auto& player : crates.at(0).PlayersScore) total -= player.Score;
      Samples::AddCratePoints(call, total);
    });
  };
  collect(499);
  EXPECT_EQ(ClaimCrate(), "nothing");
  for (const int32_t total : {500, 5000}) {
    collect(total);
    EXPECT_EQ(ClaimCrate(), "a crate") << total;
    EXPECT_EQ(ClaimCrate(), "nothing") << total;
    Server.AdvanceTime(3 * 24 * 60 * 60 * 1000);  // the next event
  }
  collect(5000);
  Server.World()->Of<Samples::Catalogue>().Models.CrateListResponse->CrateList.clear();
  EXPECT_EQ(ClaimCrate(), "nothing");
}

}  // namespace
}  // namespace Quib
