// Updates of a war on the alliance's channel, and their effects.
#include <random>

#include "source/Features/AllianceWars/AllianceWarsMessageParser.h"
#include "source/Features/AllianceWars/AllianceWarsMessageProcessor.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using enum EAllianceWarsPusherMessage;
using Parser = AllianceWarsMessageParser;

// "gate" gets a second buff level that costs 90 donations, which the donation test reaches. The
// war begins in an invasion phase, so both alliances' maps are there to be updated.
struct WarNewsTest : WarTest {
  WarNewsTest() {
    Place("gate", {}, "wind").NodeBuffId->SkillProgressionMap[90] = {};
    Begin(EAllianceWarsPhase::Invasion1);
  }
  // Parsing comes first, so a message that the parser rejects throws before the processor has
  // touched the war. The event is handed over as a plain pointer, which is null when no war is
  // running.
  void ReceiveUpdate(EAllianceWarsPusherMessage kind, const std::string& data) {
    AllianceWarsMessageProcessor::ProcessMessage(Facade, Facade.Event.get(), Parser::Of(kind).ParseMessage(data));
  }
  // Reading the report also empties it, so an expectation sees just what was reported since the
  // previous call.
  std::string Reported() { return std::exchange(Facade.Reported, ""); }
};

TEST_F(WarNewsTest, ServerMessagesUpdateTheWholeNode) {
  const std::string team = R"({"1": [{"identifier": "chief", "level": 7, "lostHp": 5, "isAlive": true,
      "boostMapList": [{"stat": 2, "value": 500}],
      "gadgets": [{"rarityId": "rare", "stats": {"3": 40}, "primaryStatType": 3}],
      "gadgetSets": [{"setId": "storm", "quantity": 2, "activatedInjectedSkills": ["s"], "activatedStats": {"1": 9}}]}],
      "2": []})";
  // The unreadable-looking member "unknown" must not disturb the parser. Team "2" has no
  // characters but still counts as a team, hence the size of 2 below.
  ReceiveUpdate(AssignTeamMessage, R"({"timestamp": 1001, "allianceId": "foxes", "nodeId": "gate", "unknown": [1],
      "nodeState": {"defenderId": "bob", "minimumDefenderRole": 4, "numberOfDefeats": 1, "defenderTeamsToPusher": )" +
                                       team + "}}");
  const WarNodeStateInfo& gate = Enemy("gate");
  EXPECT_EQ(Reported(), "log gate");
  EXPECT_EQ(gate.Defender, "bob");
  EXPECT_EQ(gate.MinimumDefenderLevel, ERoleInAlliance::Coleader);
  ASSERT_EQ(gate.DefenderTeams.size(), 2u);
  const auto chief = gate.DefenderTeams[0]->GetCharacterAtSlot(0);
  ASSERT_TRUE(chief);
  EXPECT_EQ(std::tuple(chief->Level(), chief->LostHp, chief->BattleGadgets.size()), std::tuple(7, 5, 1u));

  ReceiveUpdate(EndAttackMessage, R"({"timestamp": 1001, "allianceId": "foxes", "nodeId": "gate", "nodeState": {}})");
  EXPECT_EQ(gate.Defender, "bob");  // the message is no newer than the known state
  // Neither a null state nor an unknown node may advance the time known for "gate". Otherwise the
  // last message, which also carries 1002, would be refused as no newer.
  ReceiveUpdate(EndAttackMessage, R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "gate", "nodeState": null})");
  ReceiveUpdate(EndAttackMessage,
                R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "nowhere", "nodeState": {}})");
  ReceiveUpdate(EndAttackMessage,
                R"({"timestamp": 1002, "allianceId": "foxes", "nodeId": "gate", "nodeState": {"defenderId": "eve"}})");
  // This state names a defender but no teams, so the two teams from the first message stay.
  EXPECT_EQ(gate.Defender, "eve");
  EXPECT_EQ(gate.DefenderTeams.size(), 2u);
  // Four messages were sent since the last look, and each is logged once, even those that changed
  // nothing.
  EXPECT_EQ(Reported(), "log log log log ");
}

// Messages arrive late, twice, damaged or about others. LONG_RUNS=1 draws a thousand times as many.
TEST_F(WarNewsTest, MessagesInAnyOrderGiveTheSameState) {
  // "gate" lies below both new nodes, so it receives their buffs, and updates of "tower" can
  // affect what GetBuffSet returns for it.
  for (const char* id : {"tower", "harbour"}) Place(id, {"gate"}, "wind");
  Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  // The seed fixes the phase, the messages and the damage done to them; it is printed on failure
  // so that one failing round can be found again.
  for (uint32_t seed = 0; seed < (getenv("LONG_RUNS") ? 10'000 : 10); ++seed) {
    std::mt19937 random(seed);
    const auto oneOf = [&](const Ids& words) { return words[random() % words.size()]; };
    // The phase matters because it decides whether a leaving defender takes the teams along.
    Begin(EAllianceWarsPhase(random() % 6));
    std::vector<std::string> news;
    std::map<std::string, std::string> last;  // by node: who defends it
    for (int32_t time = 1001; time < 1040; ++time) {
      const std::string alliance = oneOf({"owls", "foxes", "bears", ""}), node = oneOf({"gate", "tower", "nowhere"});
      const std::string defender = oneOf({"ann", "bob", ""}), owner = alliance.empty() ? "owls" : alliance;
      // Times rise from 1001 to 1039, so a later message overwrites an earlier one and the map
      // ends with the newest defender. An empty alliance means the player's own, so "" and "owls"
      // share a key such as "owlsgate".
      last[owner + node] = defender;
      // One text carries the members of several kinds of message at once, since it is later read
      // by a randomly chosen parser.
      news.push_back(R"({"timestamp": )" + std::to_string(time) + R"(, "allianceId": ")" + alliance +
                     R"(", "nodeId": ")" + node + R"(", "player": "bob", "user_id": "bob", "isViewing": )" +
                     oneOf({"true", "false"}) + R"(, "buffId": "wind", "totalContribution": )" + std::to_string(time) +
                     R"(, "nodeState": {"defenderId": ")" + defender + R"(", "numberOfDefeats": )" +
                     oneOf({"0", "5", "99"}) + R"(, "defenderTeamsToPusher": {"2": [{"identifier": "judge"}]}}})");
    }
    // The first ten messages are copied out first because a vector must not insert a range of its
    // own elements into itself.
    const std::vector<std::string> doubled(news.begin(), news.begin() + 10);
    news.insert(news.end(), doubled.begin(), doubled.end());
    std::ranges::shuffle(news, random);
    for (const std::string& one : news) {
      const auto& parser = Parser::All()[random() % Parser::All().size()];
      ReceiveUpdate(parser.Kind, one);
      // The random kind may be one that leaves the node's state alone. Sending the same text as an
      // assignment makes sure its state is delivered; if it was already applied, the equal time
      // makes this a repeat without effect.
      ReceiveUpdate(AssignTeamMessage, one);
      // Asking for the buffs between updates makes them be worked out in the middle of the stream.
      // The result is not compared; the call just has to succeed.
      if (const auto node = Facade.Event->GetMapData("")->GetNode("gate")) node->GetBuffSet(false);
    }
    // The key is split again by the length of the alliance's name: 4 for "owls", 5 for "foxes".
    // "bears" have no map in this war and "nowhere" is on no map, so both are passed over.
    for (const auto& [place, defender] : last) {
      const bool isOwn = place.starts_with("owls");
      const auto map = isOwn                        ? Facade.Event->GetMapData("")
                       : place.starts_with("foxes") ? Facade.GetWarGroupStateInfo()->GetEnemyMapData()
                                                    : nullptr;
      const auto node = map ? map->GetNode(place.substr(isOwn ? 4 : 5)) : nullptr;
      if (node) EXPECT_EQ(node->Defender, defender) << seed << place;
    }
    // Damage comes after the comparison, as a changed byte may still give a valid message with
    // another defender. One byte is replaced and about half of the texts are cut, possibly down to
    // nothing. An Engine::Error is an accepted answer; another exception fails the test.
    for (std::string one : news) {
      one[random() % one.size()] = char(random());
      if (random() % 2) one.resize(random() % one.size());
      try {
        ReceiveUpdate(oneOf({"a", "b"}) == "a" ? AssignTeamMessage : UpdateViewersMessage, one);
      } catch (const Engine::Error&) {}
    }
  }
}

TEST_F(WarNewsTest, AViewerMessageChangesOnlyTheViewer) {
  // The text stops before the value of "user_id", so that each message below can add its own
  // sender.
  const std::string note = R"({"timestamp": 5000, "player": "bob", "playerName": "Bob", "nodeId": "gate",
      "isViewing": true, "nodeState": {"defenderId": "eve", "attackerId": "eve"}, "user_id": )";
  ReceiveUpdate(UpdateViewersMessage, note + R"("bob"})");
  EXPECT_FALSE(Own("gate").NodeBusyInfo.IsBusy());  // messages about viewers only count while the player is in the war
  Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  // The sender "eve" is not the viewer "bob" whom the message names, so it is refused.
  EXPECT_THROW(ReceiveUpdate(UpdateViewersMessage, note + R"("eve"})"), Engine::ArgumentError);
  ReceiveUpdate(UpdateViewersMessage, note + R"(""})");  // not every channel names the sender
  EXPECT_EQ(Own("gate").NodeBusyInfo.PlayerName, "Bob");
  // The state inside a viewer message is ignored, although it names "eve" as defender.
  EXPECT_EQ(Own("gate").Defender, "somebody");
  // The message's time of 5000 must not become the node's time, or real updates would be refused
  // until then.
  EXPECT_TRUE(Own("gate").Apply(Defended("ann"), 1001));
}

TEST_F(WarNewsTest, DonationsAndPhasesAreHandledAtAnyTime) {
  // The total of 90 meets the cost of the second level, which has index 1. The player has not
  // entered the war screen here, unlike for viewer messages.
  ReceiveUpdate(DefenseBuffContributionMessage, R"({"buffId": "wind", "totalContribution": 90})");
  EXPECT_EQ(OwnBuffs->GetDefenseBuffById("wind")->CurrentBuffIndex, 1);
  EXPECT_EQ(Reported(), "");
  for (const auto kind : {TeamEnlistMessage, PreparationStartedMessage, PreInvasionStartedMessage,
                          InvasionStartedMessage, CelebrationStartedMessage}) {
    ReceiveUpdate(kind, "{}");
    EXPECT_EQ(Reported(), "phase log ");
  }
  // Without a war the processor receives a null event; a message of each kind must then pass
  // without an exception.
  Facade.Event = nullptr;
  for (const Parser& parser : Parser::All()) ReceiveUpdate(parser.Kind, R"({"nodeId": "gate", "nodeState": {}})");
}

}  // namespace
}  // namespace Quib
