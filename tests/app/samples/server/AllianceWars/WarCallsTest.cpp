// One player's requests in a war, and the responses.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Wars.h"
#include "engine/core/Json.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_gadgets.h"
#include "protocol/war_queries.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

// The player leads the Owls. Three alliances without real players have enlisted.
struct WarCallsTest : ServiceCallGame {
  const std::string War = "war_of_the_isles", Group = "war_group";
  Engine::Ref<AllianceWarsServiceOnline> Calls;
  std::shared_ptr<AllianceWarsEventData> Event;
  int32_t Popups = 0;
  bool DoesListen = false;  // whether realtime messages of the war can arrive

  void SetUp() override {
    ServiceCallGame::SetUp();
    Calls = Service<AllianceWarsServiceOnline>();
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Service<AllianceWarsPusherService>()->OnSubscribeSuccess.Add([this](const auto&) { DoesListen = true; });
    Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = "Owls"},
                                                     MakeCallback("done"), {});
    ASSERT_EQ(AwaitCallback(), "done");
    Samples::EnlistOthers(*Server.World());
  }
  void Evaluate() {
    Calls->Evaluate(
        "Owls",
        [this](const auto& event) {
          Event = event;
          CallbackLog = Engine::EnumName(event->Phase);
        },
        MakeCallback("none"), MakeCallback("refused"));
  }
  void Load() {
    Calls->GetWarStateData(
        War, "Owls",
        [this](const Client::TAllianceWarStateEntry* state, int64_t time) {
          if (state) Event->SetStateData(*state, time);
          CallbackLog = state ? "loaded" : "none";
        },
        MakeCallback("refused"));
  }
  void BeginNextPhase() {
    auto world = Server.World();
    Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
  }
  WarNodeStateInfo& Node(const std::string& id) { return *Event->GetMapData("Owls")->GetNode(id); }
  AllianceWarsServiceOnline::NodeListener Takes(const std::string& id) {
    return [this, id](const Client::TWarNodeState& state, int64_t time) {
      CallbackLog = Node(id).Apply(state, time) ? "taken" : "old";
    };
  }
};

TEST_F(WarCallsTest, ALeaderCanTakeAnAllianceThroughAWar) {
  Evaluate();
  EXPECT_EQ(AwaitCallback(), "Enlistment");
  Calls->Enlist(War, MakeCallback("done"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "done");
  Evaluate();
  EXPECT_EQ(AwaitCallback(), "Preparation");
  Load();
  EXPECT_EQ(AwaitCallback(), "loaded");

  const auto gadgets = Service<GadgetService>();
  Calls->AssignToNode(War, Group, "keep", {{1, {"chief"}}, {2, {"judge"}}}, Takes("keep"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "taken");
  EXPECT_TRUE(gadgets->IsBlockedToon("chief") && gadgets->IsBlockedToon("judge"));
  EXPECT_TRUE(Event->IsCharacterDefending("keep", "judge"));
  Calls->ReorderDefenders(War, Group, "keep", {2, 1}, Takes("keep"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "taken");
  EXPECT_EQ(Node("keep").DefenderTeams[0]->CharacterIds, std::vector<std::string>{"judge"});
  Calls->UpdateNodeRestriction(War, Group, "gate", ERoleInAlliance::Coleader, Takes("gate"));
  EXPECT_EQ(AwaitCallback(), "taken");
  EXPECT_EQ(Node("gate").MinimumDefenderLevel, ERoleInAlliance::Coleader);
  const auto coins = [this] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity(Event->CurrencyId); };
  const int32_t before = coins();
  Calls->UpgradeAttackBuff(War, Group, "buff_edge", 120,
                           [this](const std::string& id, int32_t total) { CallbackLog = id + std::to_string(total); },
                           {});
  EXPECT_EQ(AwaitCallback(), "buff_edge120");
  EXPECT_EQ(coins(), before - 120);

  Calls->RemoveNodeDefenders(War, Group, "keep", Node("keep").Defender, Takes("keep"));
  EXPECT_EQ(AwaitCallback(), "taken");
  EXPECT_TRUE(Node("keep").DefenderTeams.empty());
  EXPECT_EQ(Server.Player()->Of<Samples::Warrior>().State.CoinsDonated, 120);
  // Besides `Event`, the game has its own copy of the war. It learns about all this only from realtime messages, and
  // blocks the same characters.
  EXPECT_TRUE(WaitInRealTime([&] { return !gadgets->IsBlockedToon("chief"); }));

  Calls->GetWarLog(
      EAllianceWarsPhase::Preparation, Group, INT64_MAX,
      [this](const Client::TAllianceWarLogResponse& log) {
        for (const auto& entry : log.WarLogs) CallbackLog += std::to_string(int32_t(entry.LogType));
      },
      MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "2601");
}

TEST_F(WarCallsTest, DefendersAreBlockedWhateverTheOrderOfMessages) {
  Server.World()->Of<Samples::War>().Alliances = {"Foxes", "Owls"};
  BeginNextPhase();
  Evaluate();
  EXPECT_EQ(AwaitCallback(), "Preparation");
  Load();
  EXPECT_EQ(AwaitCallback(), "loaded");
  const auto receive = [&](const char* node, int64_t time, const std::string& defender, const char* fighter) {
    Client::TWarNodeState news;
    news.DefenderId = defender;
    if (!defender.empty()) news.DefenderTeams[1].emplace_back().Identifier = fighter;
    EXPECT_TRUE(Node(node).Apply(news, Server.Time() + time));
  };
  const auto gadgets = Service<GadgetService>();
  const std::string me = AccountSystem::Instance().Owner();
  receive("keep", 10'000, me, "chief");
  receive("gate", 12'000, me, "judge");
  receive("keep", 11'000, "", "");  // a late message from before the move to the gate
  EXPECT_TRUE(gadgets->IsBlockedToon("judge"));
  EXPECT_FALSE(gadgets->IsBlockedToon("chief"));
  Load();  // nobody defends the gate any more, but the message about that was lost
  EXPECT_EQ(AwaitCallback(), "loaded");
  EXPECT_FALSE(gadgets->IsBlockedToon("judge"));
}

TEST_F(WarCallsTest, ScoresCanBeSeenDuringTheWarAndRewardsClaimedAfterIt) {
  Server.World()->Of<Samples::War>().Alliances = {"Foxes", "Owls"};
  for (int32_t i = 0; i < 2; ++i) BeginNextPhase();
  {
    auto world = Server.World();
    auto& invasion = world->Of<Samples::War>().Invasions.back();
    invasion.ScoreA->Wins = 1;  // the Foxes
    invasion.ScoreB->Wins = 3;
  }
  Evaluate();
  EXPECT_EQ(AwaitCallback(), "Invasion1");
  Load();
  EXPECT_EQ(AwaitCallback(), "loaded");
  const auto result = [&](int32_t invasion) {
    Calls->GetInvasionResult(War, Group, invasion, "Owls", [this](const auto& result) {
      CallbackLog = result ? result->EnemyAllianceId + std::to_string(result->PlayerScore.Wins) : "none";
    });
    return AwaitCallback();
  };
  EXPECT_EQ(result(1), "Foxes3");
  EXPECT_EQ(result(2), "none");
  Calls->GetOverallScore(War, Group, Event->StateData()->WarGroup->Alliances, 10, [this](const auto& score) {
    for (const auto& row : score->AlliancesRanking) CallbackLog += row->AllianceId;
    CallbackLog += std::to_string(score->PlayersRanking.size());
  });
  EXPECT_EQ(AwaitCallback(), "OwlsFoxesGreen StarIron Larks10");
  Calls->RequestPlayerState(War, Group, [this](int32_t coins) { CallbackLog = std::to_string(coins); });
  EXPECT_EQ(AwaitCallback(), "0");

  const auto claim = [&] {
    Calls->ClaimWarResultRewards(
        War, Group, [this](const auto& drops) { CallbackLog = std::to_string(drops.size()); }, MakeCallback("refused"));
    return AwaitCallback();
  };
  EXPECT_EQ(claim(), "refused");  // the war isn't over
  for (int32_t i = 0; i < 3; ++i) BeginNextPhase();
  Server.Player()->Of<Samples::Warrior>().State.CoinsCollected = 20;
  EXPECT_EQ(claim(), "6");  // the rewards of the first place, and of the first milestone
}

TEST_F(WarCallsTest, MessagesNewerThanAReceivedStateAreAppliedToIt) {
  Server.World()->Of<Samples::War>().Alliances = {"Foxes", "Owls"};
  BeginNextPhase();
  Evaluate();
  EXPECT_EQ(AwaitCallback(), "Preparation");
  const auto news = Service<AllianceWarsPusherService>();
  const std::string channel = Samples::ChannelOf("Owls");
  news->OnMessageReceived.Add([this](const AllianceWarsMessage& message) {
    if (!message.NodeState) return;
    CallbackLog += "heard";
    if (Event->StateData()) Node(message.NodeId).Apply(*message.NodeState, message.Timestamp);
  });
  const auto isCalm = [this] {  // otherwise the facade's own requests would also repeat the messages
    const auto wars = Locator().Resolve<AllianceWarsFacade>();
    return DoesListen && wars->EventStatus == EAllianceWarsStatus::AVAILABLE;
  };
  ASSERT_TRUE(WaitInRealTime(isCalm));
  Server.Channel.Push(channel, "alliance-war-assign-team",
                      Engine::Json::Write(Engine::ValueMap{{"timestamp", Server.Time() + 60'000},
                                                           {"nodeId", "gate"},
                                                           {"nodeState", Engine::ValueMap{{"defenderId", "ben"}}}}));
  EXPECT_EQ(AwaitCallback(), "heard");
  Load();
  EXPECT_EQ(AwaitCallback(), "loadedheard");
  EXPECT_EQ(Node("gate").Defender, "ben");

  news->Start(Samples::ChannelOf("Bears"));  // another alliance's channel replaces the old one
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Channel.Listeners(channel) == 0; }));
}

}  // namespace
}  // namespace Quib
