// What a node's popup says, and which buttons it has.
#include "source/Features/AllianceWars/Nodes/NodeCard.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using enum EAllianceWarsPhase;

struct NodeCardTest : WarTest {
  static std::string Shown(const NodeCard& card) {
    std::string shown = card.HasBottomArea ? "bottom " : "";
    if (card.HasEditButton) shown += "edit ";
    if (card.HasOfficerSection) shown += "lock ";
    if (card.HasAttackButton) shown += "attack ";
    if (!card.Feedback.empty()) shown += "feedback ";
    return shown;
  }
};

TEST_F(NodeCardTest, TheCardDependsOnTheNodeAndTheRole) {
  Place("gate").MinimumAllianceRole = 1;  // officers may lock this node
  Place("keep");
  struct Case {
    Phase Phase;
    const char* Defender;
    ERoleInAlliance Role;
    const char* Viewer;
    std::string Own, Enemy;
  };
  using enum ERoleInAlliance;
  for (const Case& is :
       std::initializer_list<Case>{{Preparation, "", Officer, "", "bottom lock ", ""},
                                   {Preparation, "", Member, "", "", ""},
                                   {Preparation, "", Officer, "bob", "bottom feedback ", ""},
                                   {Preparation, "ann", Member, "", "bottom edit ", ""},
                                   {Invasion1, "eve", Member, "", "bottom feedback ", "bottom attack "},
                                   {Invasion1, "eve", Member, "bob", "", "bottom feedback "},
                                   {Invasion1, "", Member, "", "bottom feedback ", "bottom feedback "}}) {
    SCOPED_TRACE(Engine::EnumName(is.Phase) + " " + is.Defender + " " + is.Viewer + " " + Engine::EnumName(is.Role));
    Node("owls", "gate") = Node("foxes", "gate") = Defended(is.Defender, *is.Defender ? 1 : 0);
    Begin(is.Phase);
    Time.Now = 700'000;
    if (!is.Own.empty() || is.Enemy.empty()) {
      if (*is.Viewer) Own("gate").SetNodeBusyInfo(is.Viewer, "Bob", 200'000);
      EXPECT_EQ(Shown(NodeCard::Of(Own("gate"), is.Role)), is.Own);
    }
    if (!is.Enemy.empty()) {
      if (*is.Viewer) Enemy("gate").SetNodeBusyInfo(is.Viewer, "Bob", 200'000);
      EXPECT_EQ(Shown(NodeCard::Of(Enemy("gate"), is.Role)), is.Enemy);
    }
  }
}

// Without a text, the player would see a free place, but not why they can't take it.
TEST_F(NodeCardTest, AFreeNodeShowsWhyThePlayerCannotDefendIt) {
  for (const char* id : {"gate", "keep", "tower"}) Place(id);
  Node("owls", "gate") = Node("owls", "tower") = Defended("");
  Node("owls", "tower").MinimumDefenderRoleId = 0;
  Begin(Preparation);
  EXPECT_EQ(Shown(NodeCard::Of(Own("gate"), ERoleInAlliance::Officer)), "");
  EXPECT_EQ(Shown(NodeCard::Of(Own("tower"), ERoleInAlliance::Officer)), "bottom feedback ");  // for leaders only
  Node("owls", "keep") = Defended("ann", 1);
  Begin(Preparation);
  EXPECT_EQ(Shown(NodeCard::Of(Own("gate"), ERoleInAlliance::Officer)), "bottom feedback ");
}

TEST_F(NodeCardTest, ANodeIsReservedForTenMinutesAtMost) {
  Place("gate");
  Node("owls", "gate") = Defended("");
  Begin(Preparation);
  Own("gate").SetNodeBusyInfo("bob", "Bob", 100'000);
  Time.Now = 699'999;
  EXPECT_EQ(NodeCard::ReservedUntil(Own("gate")), 700'000);
  Time.Now = 700'000;
  EXPECT_EQ(NodeCard::ReservedUntil(Own("gate")), 0);
}

// The client was without a connection while the player edited a node, and gets a newer war when it is back.
TEST_F(NodeCardTest, AnUpdatedNodeKeepsOnlyValidLocalChanges) {
  Place("gate");
  auto team = std::make_shared<Team>();
  team->CharacterIds = {"ember"};
  struct Case {
    const char* Before;
    const char* Now;
    size_t Teams;
  };
  for (const Case& is : std::initializer_list<Case>{{"", "", 1}, {"", "eve", 2}, {"ann", "ann", 3}, {"ann", "", 0}}) {
    SCOPED_TRACE(std::string(is.Before) + " " + is.Now);
    Node("owls", "gate") = Defended(is.Before, *is.Before ? 2 : 0);
    Begin(Preparation);
    const auto older = Facade.Event;
    Own("gate").AddTeam(*team);
    WarNodeStateInfo& before = Own("gate");
    Node("owls", "gate") = Defended(is.Now, *is.Now ? 2 : 0);
    Begin(Preparation);
    Own("gate").CarryOverChanges(before);
    EXPECT_EQ(Own("gate").DefenderTeams.size(), is.Teams);
    EXPECT_EQ(Own("gate").Defender, is.Teams == 1 ? "ann" : is.Now);
  }
}

}  // namespace
}  // namespace Quib
