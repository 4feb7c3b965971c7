// What the alliance's channel tells of a war, and what becomes of it.
#include "source/Features/AllianceWars/AllianceWarsMessageParser.h"
#include "source/Features/AllianceWars/AllianceWarsMessageProcessor.h"
#include "source/Features/Characters/GICharacterAttributeData.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using enum EAllianceWarsPusherMessage;
using Parser = AllianceWarsMessageParser;

struct WarNewsTest : WarTest {
  WarNewsTest() {
    Place("gate", {}, "wind").NodeBuffId->SkillProgressionMap[90] = {};
    Begin(EAllianceWarsPhase::Invasion1);
  }
  void Hear(EAllianceWarsPusherMessage kind, const std::string& data) {
    AllianceWarsMessageProcessor::ProcessMessage(Facade, Facade.Event.get(), Parser::Of(kind).ParseMessage(data));
  }
  std::string Told() { return std::exchange(Facade.Told, ""); }
};

TEST_F(WarNewsTest, ANodeIsTakenAsTheServerTellsIt) {
  const std::string team = R"({"1": [{"identifier": "chief", "level": 7, "lostHp": 5, "isAlive": true,
      "boostMapList": [{"stat": 2, "value": 500}],
      "gadgets": [{"rarityId": "rare", "stats": {"3": 40}, "primaryStatType": 3}],
      "gadgetSets": [{"setId": "storm", "quantity": 2, "activatedInjectedSkills": ["s"], "activatedStats": {"1": 9}}]}],
      "2": []})";
  Hear(AssignTeamMessage, R"({"timestamp": 1001, "allianceId": "foxes", "nodeId": "gate", "unknown": [1],
      "nodeState": {"defenderId": "bob", "minimumDefenderRole": 4, "numberOfDefeats": 1, "defenderTeamsToPusher": )" +
                              team + "}}");
  const WarNodeStateInfo& gate = Enemy("gate");
  EXPECT_EQ(Told(), "log gate");
  EXPECT_EQ(gate.Defender, "bob");
  EXPECT_EQ(gate.MinimumDefenderLevel, ERoleInAlliance::Coleader);
  ASSERT_EQ(gate.DefenderTeams.size(), 2u);
  const auto chief = gate.DefenderTeams[0]->GetCharacterAtSlot(0);
  ASSERT_TRUE(chief);
  EXPECT_EQ(std::tuple(chief->Level(), chief->LostHp, chief->BattleGadgets.size()), std::tuple(7, 5, 1u));

  Hear(EndAttackMessage, R"({"timestamp": 1001, "allianceId": "foxes", "nodeId": "gate", "nodeState": {}})");
  EXPECT_EQ(gate.Defender, "bob");  // not newer
  Hear(EndAttackMessage, R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "gate", "nodeState": null})");
  Hear(EndAttackMessage, R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "nowhere", "nodeState": {}})");
  Hear(EndAttackMessage,
       R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "gate", "nodeState": {"defenderId": "eve"}})");
  EXPECT_EQ(gate.Defender, "eve");
  EXPECT_EQ(gate.DefenderTeams.size(), 2u);
  EXPECT_EQ(Told(), "log log log log ");
}

TEST_F(WarNewsTest, AMemberTellsWhereHeLooksAndNothingElse) {
  const std::string note = R"({"timestamp": 5000, "player": "bob", "playerName": "Bob", "nodeId": "gate",
      "isViewing": true, "nodeState": {"defenderId": "eve", "attackerId": "eve"}, "user_id": )";
  Hear(UpdateViewersMessage, note + R"("bob"})");
  EXPECT_FALSE(Own("gate").NodeBusyInfo.IsBusy());  // the player is elsewhere
  Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  EXPECT_THROW(Hear(UpdateViewersMessage, note + R"("eve"})"), Engine::ArgumentError);
  EXPECT_THROW(Hear(UpdateViewersMessage, note + R"(""})"), Engine::ArgumentError);
  Hear(UpdateViewersMessage, note + R"("bob"})");
  EXPECT_EQ(Own("gate").NodeBusyInfo.PlayerName, "Bob");
  EXPECT_EQ(Own("gate").Defender, "somebody");
  EXPECT_TRUE(Own("gate").Take(Defended("ann"), 1001));
}

TEST_F(WarNewsTest, GiftsAndPhasesAreHeardAtAnyTime) {
  Hear(DefenseBuffContributionMessage, R"({"buffId": "wind", "totalContribution": 90})");
  EXPECT_EQ(OwnBuffs->GetDefenseBuffById("wind")->CurrentBuffIndex, 1);
  EXPECT_EQ(Told(), "");
  for (const auto kind : {TeamEnlistMessage, PreparationStartedMessage, PreInvasionStartedMessage,
                          InvasionStartedMessage, CelebrationStartedMessage}) {
    Hear(kind, "{}");
    EXPECT_EQ(Told(), "phase log ");
  }
  Facade.Event = nullptr;
  for (const Parser& parser : Parser::All()) Hear(parser.Kind, R"({"nodeId": "gate", "nodeState": {}})");
}

}  // namespace
}  // namespace Quib
