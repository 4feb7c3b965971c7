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
#include "tests/support/AskingGame.h"

namespace Quib {
namespace {

// The player leads the Owls. Three alliances without real players have enlisted.
struct WarCallsTest : AskingGame {
  const std::string War = "war_of_the_isles", Group = "war_group";
  Engine::Ref<AllianceWarsServiceOnline> Calls;
  std::shared_ptr<AllianceWarsEventData> Event;
  int32_t Popups = 0;
  bool DoesListen = false;  // whether realtime messages of the war can arrive

  void SetUp() override {
    AskingGame::SetUp();
    Calls = Service<AllianceWarsServiceOnline>();
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Service<AllianceWarsPusherService>()->OnSubscribeSuccess.Add([this](const auto&) { DoesListen = true; });
    Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = "Owls"}, Tells("done"),
                                                     {});
    ASSERT_EQ(Answer(), "done");
    Samples::EnlistOthers(*Server.World());
  }
  void Evaluate() {
    Calls->Evaluate(
        "Owls",
        [this](const auto& event) {
          Event = event;
          Told = Engine::EnumName(event->Phase);
        },
        Tells("none"), Tells("refused"));
  }
  void Load() {
    Calls->GetWarStateData(
        War, "Owls",
        [this](const Client::TAllianceWarStateEntry* state, int64_t time) {
          if (state) Event->SetStateData(*state, time);
          Told = state ? "loaded" : "none";
        },
        Tells("refused"));
  }
  void BeginNextPhase() {
    auto world = Server.World();
    Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
  }
  WarNodeStateInfo& Node(const std::string& id) { return *Event->GetMapData("Owls")->GetNode(id); }
  AllianceWarsServiceOnline::NodeListener Takes(const std::string& id) {
    return [this, id](const Client::TWarNodeState& state, int64_t time) {
      Told = Node(id).Take(state, time) ? "taken" : "old";
    };
  }
};

TEST_F(WarCallsTest, ALeaderCanTakeAnAllianceThroughAWar) {
  Evaluate();
  EXPECT_EQ(Answer(), "Enlistment");
  Calls->Enlist(War, Tells("done"), Tells("refused"));
  EXPECT_EQ(Answer(), "done");
  Evaluate();
  EXPECT_EQ(Answer(), "Preparation");
  Load();
  EXPECT_EQ(Answer(), "loaded");

  const auto gadgets = Service<GadgetService>();
  Calls->AssignToNode(War, Group, "keep", {{1, {"chief"}}, {2, {"judge"}}}, Takes("keep"), Tells("refused"));
  EXPECT_EQ(Answer(), "taken");
  EXPECT_TRUE(gadgets->IsBlockedToon("chief") && gadgets->IsBlockedToon("judge"));
  EXPECT_TRUE(Event->IsCharacterDefending("keep", "judge"));
  Calls->ReorderDefenders(War, Group, "keep", {2, 1}, Takes("keep"), Tells("refused"));
  EXPECT_EQ(Answer(), "taken");
  EXPECT_EQ(Node("keep").DefenderTeams[0]->CharacterIds, std::vector<std::string>{"judge"});
  Calls->UpdateNodeRestriction(War, Group, "gate", ERoleInAlliance::Coleader, Takes("gate"));
  EXPECT_EQ(Answer(), "taken");
  EXPECT_EQ(Node("gate").MinimumDefenderLevel, ERoleInAlliance::Coleader);
  const auto coins = [this] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity(Event->CurrencyId); };
  const int32_t before = coins();
  Calls->UpgradeAttackBuff(War, Group, "buff_edge", 120,
                           [this](const std::string& id, int32_t total) { Told = id + std::to_string(total); }, {});
  EXPECT_EQ(Answer(), "buff_edge120");
  EXPECT_EQ(coins(), before - 120);

  Calls->RemoveNodeDefenders(War, Group, "keep", Node("keep").Defender, Takes("keep"));
  EXPECT_EQ(Answer(), "taken");
  EXPECT_TRUE(Node("keep").DefenderTeams.empty());
  EXPECT_EQ(Server.Player()->Of<Samples::Warrior>().State.CoinsDonated, 120);
  // The game has a war of its own besides `Event`. It learns about all this only from realtime messages, and blocks the
  // same characters.
  EXPECT_TRUE(UntilHeard([&] { return !gadgets->IsBlockedToon("chief"); }));

  Calls->GetWarLog(
      EAllianceWarsPhase::Preparation, Group, INT64_MAX,
      [this](const Client::TAllianceWarLogResponse& log) {
        for (const auto& entry : log.WarLogs) Told += std::to_string(int32_t(entry.LogType));
      },
      Tells("refused"));
  EXPECT_EQ(Answer(), "2601");
}

TEST_F(WarCallsTest, DefendersAreBlockedWhateverTheOrderOfMessages) {
  Server.World()->Of<Samples::War>().Alliances = {"Foxes", "Owls"};
  BeginNextPhase();
  Evaluate();
  EXPECT_EQ(Answer(), "Preparation");
  Load();
  EXPECT_EQ(Answer(), "loaded");
  const auto hear = [&](const char* node, int64_t time, const std::string& defender, const char* fighter) {
    Client::TWarNodeState news;
    news.DefenderId = defender;
    if (!defender.empty()) news.DefenderTeams[1].emplace_back().Identifier = fighter;
    EXPECT_TRUE(Node(node).Take(news, Server.Time() + time));
  };
  const auto gadgets = Service<GadgetService>();
  const std::string me = AccountSystem::Instance().Owner();
  hear("keep", 10'000, me, "chief");
  hear("gate", 12'000, me, "judge");
  hear("keep", 11'000, "", "");  // a late message from before the move to the gate
  EXPECT_TRUE(gadgets->IsBlockedToon("judge"));
  EXPECT_FALSE(gadgets->IsBlockedToon("chief"));
  Load();  // nobody defends the gate any more, but the message about that was lost
  EXPECT_EQ(Answer(), "loaded");
  EXPECT_FALSE(gadgets->IsBlockedToon("judge"));
}

TEST_F(WarCallsTest, ScoresAndRewardsFollowAtTheEndOfTheWar) {
  Server.World()->Of<Samples::War>().Alliances = {"Foxes", "Owls"};
  for (int32_t i = 0; i < 2; ++i) BeginNextPhase();
  {
    auto world = Server.World();
    auto& invasion = world->Of<Samples::War>().Invasions.back();
    invasion.ScoreA->Wins = 1;  // the Foxes
    invasion.ScoreB->Wins = 3;
  }
  Evaluate();
  EXPECT_EQ(Answer(), "Invasion1");
  Load();
  EXPECT_EQ(Answer(), "loaded");
  const auto result = [&](int32_t invasion) {
    Calls->GetInvasionResult(War, Group, invasion, "Owls", [this](const auto& result) {
      Told = result ? result->EnemyAllianceId + std::to_string(result->PlayerScore.Wins) : "none";
    });
    return Answer();
  };
  EXPECT_EQ(result(1), "Foxes3");
  EXPECT_EQ(result(2), "none");
  Calls->GetOverallScore(War, Group, Event->StateData()->WarGroup->Alliances, 10, [this](const auto& score) {
    for (const auto& row : score->AlliancesRanking) Told += row->AllianceId;
    Told += std::to_string(score->PlayersRanking.size());
  });
  EXPECT_EQ(Answer(), "OwlsFoxesGreen StarIron Larks10");
  Calls->RequestPlayerState(War, Group, [this](int32_t coins) { Told = std::to_string(coins); });
  EXPECT_EQ(Answer(), "0");

  const auto claim = [&] {
    Calls->ClaimWarResultRewards(
        War, Group, [this](const auto& drops) { Told = std::to_string(drops.size()); }, Tells("refused"));
    return Answer();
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
  EXPECT_EQ(Answer(), "Preparation");
  const auto news = Service<AllianceWarsPusherService>();
  const std::string channel = Samples::ChannelOf("Owls");
  news->OnMessageReceived.Add([this](const AllianceWarsMessage& message) {
    if (!message.NodeState) return;
    Told += "heard";
    if (Event->StateData()) Node(message.NodeId).Take(*message.NodeState, message.Timestamp);
  });
  const auto isCalm = [this] {  // otherwise the facade's own requests would cause the messages to be sent again, too
    const auto wars = Locator().Resolve<AllianceWarsFacade>();
    return DoesListen && wars->EventStatus == EAllianceWarsStatus::AVAILABLE;
  };
  ASSERT_TRUE(UntilHeard(isCalm));
  Server.Channel.Push(channel, "alliance-war-assign-team",
                      Engine::Json::Write(Engine::ValueMap{{"timestamp", Server.Time() + 60'000},
                                                           {"nodeId", "gate"},
                                                           {"nodeState", Engine::ValueMap{{"defenderId", "ben"}}}}));
  EXPECT_EQ(Answer(), "heard");
  Load();
  EXPECT_EQ(Answer(), "loadedheard");
  EXPECT_EQ(Node("gate").Defender, "ben");

  news->Start(Samples::ChannelOf("Bears"));  // another alliance's channel replaces the old one
  EXPECT_TRUE(UntilHeard([&] { return Server.Channel.Listeners(channel) == 0; }));
}

}  // namespace
}  // namespace Quib
