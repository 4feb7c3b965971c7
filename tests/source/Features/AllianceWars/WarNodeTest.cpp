// A node of a war's map: who defends it, who may, and how strong that makes the defender.
#include "framework/UI/UIManager.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using enum ENodeState;
using enum EAllianceWarsPhase;
using Flags = EDirtyActionsFlags;

struct WarNodeTest : WarTest {
  // Gives each team's view state and its own defeats, such as "Defeated2 Visible1 ", in the order
  // of the teams.
  static std::string Shown(const WarNodeStateInfo& node) {
    std::string teams;
    for (const auto& team : node.DefenderTeams) {
      teams += Engine::EnumName(team->ViewState) + std::to_string(team->NumberOfDefeats) + " ";
    }
    return teams;
  }
  static std::shared_ptr<Team> TeamOf(const Ids& ids) {
    auto team = std::make_shared<Team>();
    team->CharacterIds = ids;
    return team;
  }
};

TEST_F(WarNodeTest, UpdatesApplyInTheOrderOfServerTimes) {
  Place("gate");
  Begin(Invasion1);
  WarNodeStateInfo& gate = Enemy("gate");
  int32_t changes = 0;
  // The two listeners add different amounts, so one sum tells them apart: 1 from the node, 10 from
  // the map for "gate", 100 from the map for another node.
  gate.OnChanged.Add([&](auto&) { ++changes; });
  Facade.Event->GetMapData("foxes")->OnNodeChanged.Add([&](auto& node) { changes += node.Id == "gate" ? 10 : 100; });

  // A node starts out with the time 1000, and an update must be strictly newer. That is why 1000
  // is refused here, and the second 1001 further down.
  EXPECT_FALSE(gate.Apply(Defended("bob", 1), 1000));
  EXPECT_EQ(gate.Defender, "somebody");
  EXPECT_TRUE(gate.Apply(Defended("bob", 2, 3), 1001));
  EXPECT_FALSE(gate.Apply(Defended("eve"), 1001));
  EXPECT_EQ(gate.Defender, "bob");
  EXPECT_EQ(gate.DefenderTeams.size(), 2u);
  EXPECT_EQ(std::pair(gate.OldNumberOfDefeats, gate.NumberOfDefeats), std::pair(0, 3));
  // One accepted update gives 1 + 10. The two refused ones notified nobody.
  EXPECT_EQ(changes, 11);

  auto news = Defended("", 0, 4);
  news.AttackerId = "ann";
  EXPECT_TRUE(gate.Apply(news, 1002));  // an update without teams leaves them unchanged
  EXPECT_EQ(gate.DefenderTeams.size(), 2u);
  // The old number is the one before this update, 3, and not the 0 from which the war began.
  EXPECT_EQ(std::pair(gate.OldNumberOfDefeats, gate.AttackerId), std::pair(3, std::string("ann")));
  // An empty list that is given on purpose differs from a list that is left out: it clears the
  // teams.
  news.DefenderTeams = {};
  EXPECT_TRUE(gate.Apply(news, 1003));
  EXPECT_TRUE(gate.DefenderTeams.empty());

  // Node changes the record from which a war is built, so it takes effect with the next Begin. The
  // war's nodes are then looked up anew.
  Node("owls", "gate") = Defended("bob", 2);
  Begin(Preparation);
  // Before the war a defender who leaves a node takes the teams along.
  EXPECT_TRUE(Own("gate").Apply(Defended(""), 1001));
  EXPECT_TRUE(Own("gate").DefenderTeams.empty());
}

TEST_F(WarNodeTest, TheStateOfANodeDependsOnThePlayer) {
  Place("gate");
  // One row describes the server's record, who is looking at the node, and the state that results
  // for the player "ann". The role numbers are not in order of rank: "ann" may take a node for
  // role 1 or 2, but not one for 4.
  struct Case {
    Phase Phase;
    const char* Defender;
    int32_t LowestRole;  // as the server numbers them: 1 officer, 2 member, 4 co-leader
    const char* Viewer;
    int32_t Defeats;
    const char* Attacker;
    ENodeState State;
  };
  // The rows also fix which rule wins. A viewer other than "ann" makes a node Busy even if it
  // would be Locked, while "ann" herself doesn't block it. In the invasion the sixth defeat beats
  // the node despite an attacker, yet a viewer still shows as UnderAttack.
  for (const Case& is : std::initializer_list<Case>{{Preparation, "", 2, "", 0, "", Available},
                                                    {Preparation, "", 1, "ann", 0, "", Available},
                                                    {Preparation, "", 4, "", 0, "", Locked},
                                                    {Preparation, "", 4, "bob", 0, "", Busy},
                                                    {Preparation, "eve", 2, "", 0, "", Assigned},
                                                    {Invasion2, "eve", 2, "", 5, "", AvailableToAttack},
                                                    {Invasion2, "eve", 2, "", 5, "bob", UnderAttack},
                                                    {Invasion2, "eve", 2, "", 6, "bob", Defeated},
                                                    {Invasion2, "", 2, "", 0, "", Defeated},
                                                    {Invasion2, "eve", 2, "bob", 6, "", UnderAttack}}) {
    auto& node = Node("owls", "gate") = Defended(is.Defender, 0, is.Defeats);
    node.MinimumDefenderRoleId = is.LowestRole;
    node.AttackerId = is.Attacker;
    Begin(is.Phase);
    // The viewer belongs to the running war and not to the record, so it is set after Begin.
    Own("gate").SetNodeBusyInfo(is.Viewer, is.Viewer, 1);
    EXPECT_EQ(Own("gate").GetCurrentState(), is.State) << Engine::EnumName(is.Phase) << " " << is.LowestRole;
  }
}

TEST_F(WarNodeTest, TeamsOfANodeFightInOrder) {
  Place("gate");
  // Teams and Defeats go into the record; Index is the place of the team that fights now, counted
  // from 0. Own and Enemy are the teams as the two alliances' maps show them.
  struct Case {
    int32_t Teams, Defeats, Index;
    const char *Own, *Enemy;
  };
  // A node has three places and a team falls after two defeats, so 5 defeats are 2 + 2 + 1 and the
  // third team fights. With two teams, the empty place uses up two defeats: 4 leave 2, which beat
  // the first team. After 6 the index stays at the last team. Of the enemy's teams, the one
  // fighting is visible, the next a preview and a later one hidden.
  for (const Case& is : std::initializer_list<Case>{
           {3, 0, 0, "Visible0 Visible0 Visible0 ", "Visible0 Preview0 Hidden0 "},
           {3, 3, 1, "Defeated2 Visible1 Visible1 ", "Defeated2 Visible1 Preview0 "},
           {3, 5, 2, "Defeated2 Defeated2 Visible1 ", "Defeated2 Defeated2 Visible1 "},
           {3, 6, 2, "Defeated2 Defeated2 Defeated2 ", "Defeated2 Defeated2 Defeated2 "},
           {2, 2, 0, "Visible0 Visible0 ", "Visible0 Preview0 "},  // a place that was never filled is beaten
           {2, 4, 1, "Defeated2 Visible0 ", "Defeated2 Visible0 "},
           {2, 0, 0, "Visible0 Visible0 ", "Visible0 Preview0 "},
           {0, 0, 0, "", ""}}) {
    for (const char* alliance : {"owls", "foxes"}) Node(alliance, "gate") = Defended("eve", is.Teams, is.Defeats);
    Begin(Invasion1);
    EXPECT_EQ(Own("gate").GetCurrentDefenderIndex(), is.Index);
    EXPECT_EQ(Shown(Own("gate")), is.Own);
    EXPECT_EQ(Shown(Enemy("gate")), is.Enemy);
    // A node without teams has index 0 too, so the null team is what tells the cases apart.
    EXPECT_EQ(Own("gate").NextDefenderNodeTeam() != nullptr, is.Teams > 0);
  }
  Begin(Invasion1);
  // The loop ended with an empty node. Apply has to work out the view states of the new teams
  // itself, without another Begin.
  Enemy("gate").Apply(Defended("eve", 3, 2), 1001);
  EXPECT_EQ(Shown(Enemy("gate")), "Defeated2 Visible0 Preview0 ");
}

// Teams are addressed in two ways here: UpdateTeam takes an index from 0, RemoveTeam a priority
// from 1. Mixing them up would change the neighbouring team.
TEST_F(WarNodeTest, ThePlayerAssignsTeamsToANode) {
  Place("gate");
  Node("owls", "gate") = Defended("");
  Begin(Preparation);
  WarNodeStateInfo& gate = Own("gate");
  int32_t changes = 0;
  gate.OnChanged.Add([&](auto&) { ++changes; });
  gate.AddTeam(*TeamOf({"chief"}));
  gate.AddTeam(*TeamOf({"judge"}));
  gate.AddTeam(*TeamOf({"ember"}));
  EXPECT_EQ(gate.Defender, "ann");
  // The node had no defender in the server's record, so the edit is marked as made by someone who
  // doesn't own it yet, besides the change of teams.
  EXPECT_EQ(gate.DirtyActionsFlags, Flags::NotOwner | Flags::EditTeam);
  EXPECT_TRUE(gate.IsAssignComplete());
  EXPECT_TRUE(Facade.Event->IsCharacterDefending("gate", "ember"));

  const std::string id = gate.DefenderTeams[1]->Id;
  gate.UpdateTeam(1, *TeamOf({"judge"}));  // the same team: nothing changes
  gate.UpdateTeam(3, *TeamOf({"judge"}));  // there is no fourth team to replace
  // Three additions gave one notification each; the two updates without effect gave none.
  EXPECT_EQ(changes, 3);
  gate.UpdateTeam(1, *TeamOf({"chief", "ember"}));
  EXPECT_EQ(gate.DefenderTeams[1]->CharacterIds, Ids({"chief", "ember"}));
  // Replacing the characters keeps the team's identity and its place: index 1 still has priority
  // 2.
  EXPECT_EQ(std::pair(gate.DefenderTeams[1]->Id, int32_t(gate.DefenderTeams[1]->Priority)), std::pair(id, 2));

  // This removes the team with priority 1, the first one. The team known by "id" moves up from
  // priority 2 to 1.
  gate.RemoveTeam(1);
  EXPECT_EQ(gate.DefenderTeams[0]->Id, id);
  EXPECT_EQ(int32_t(gate.DefenderTeams[0]->Priority), 1);
  // The map leads from old to new priorities. Swapping two teams sets the flag, and a map that
  // leaves each team in place takes it away again, while the other flags remain.
  gate.ReorderingMap = {{1, 2}, {2, 1}};
  gate.SetReorderAction();
  EXPECT_TRUE(gate.IsActionFlagSet(Flags::Reorder));
  gate.ReorderingMap = {{1, 1}, {2, 2}};
  gate.SetReorderAction();
  EXPECT_EQ(gate.DirtyActionsFlags, Flags::NotOwner | Flags::EditTeam);
  // Priorities close up after a removal, so the last two teams both go as number 1.
  gate.RemoveTeam(1);
  gate.RemoveTeam(1);
  EXPECT_FALSE(gate.IsAssigned());
  // The server's state replaces the local edits and clears their flags. Its time of 1001 is
  // accepted because local edits don't advance the node's time.
  gate.Apply(Defended("eve", 1), 1001);
  EXPECT_EQ(gate.DirtyActionsFlags, Flags::None);
  EXPECT_FALSE(Facade.Event->IsCharacterDefending("gate", "chief"));
}

// Facade.Reported is not emptied between the steps, so it shows the whole sequence: "+" when the
// node becomes busy, "-" when it is free again.
TEST_F(WarNodeTest, ANodeIsBusyUntilThePlayerReturnsToTheMap) {
  auto& manager = Morvent::UIManager::Instance();
  for (const char* state : {"TEAM_SELECTION", "ALLIANCE_WARS_PREPARATION", "ALLIANCE_WARS_INVASION"}) {
    manager.RegisterState(0, state);
  }
  Place("gate");
  Node("owls", "gate") = Defended("ann", 1);
  Begin(Preparation);
  Own("gate").EnableBusyState();
  manager.ForceState("TEAM_SELECTION");
  // The teams are still being edited, so the player counts as looking at the node.
  manager.ForceState("ALLIANCE_WARS_PREPARATION");
  EXPECT_EQ(Facade.Reported, "gate+");
  // With the node cleared there is nothing left to edit, so the same trip back to the map now
  // frees it. Over the three switches this is reported once.
  Own("gate").ClearNode();
  manager.ForceState("TEAM_SELECTION");
  manager.ForceState("ALLIANCE_WARS_PREPARATION");
  manager.ForceState("ALLIANCE_WARS_INVASION");
  EXPECT_EQ(Facade.Reported, "gate+gate-");
}

// ---- Buffs

struct WarBuffTest : WarTest {
  // A bonus of 0.1 of the buff "wind" reads "wind10 "; an exhausted one ends in "!", as in "fire1!
  // ".
  static std::string Shown(const BuffBonusInfo& buff) {  // in hundredths
    return buff.BuffId + std::to_string((buff.TotalPowerBonus * 100).ToInt()) + (buff.IsExhausted ? "! " : " ");
  }
  // The buff that the node generates itself comes first, then those it receives from nodes above.
  std::string BuffsOf(const std::string& id) {
    const WarNodeBuffSet set = Own(id).GetBuffSet(false);
    std::string reported = Shown(set.GeneratedBuff);
    for (const BuffBonusInfo& buff : set.ReceivedBuffs) reported += Shown(buff);
    return reported;
  }
  // Six defeats are two for each of the three places, which beats the node. The record is changed,
  // so Begin must follow.
  void Beat(const std::string& id) { Node("owls", id).NumberOfDefeats = 6; }
};

// The nodes form a diamond: "top" leads to "left" and "right", and both lead to "low". "right" has
// no buff of its own and merely passes on what comes from above.
TEST_F(WarBuffTest, BuffsReachAllNodesBelow) {
  Place("top", {"left", "right"}, "wind");
  Place("left", {"low"}, "fire");
  Place("right", {"low"});
  Place("low", {}, "wind");
  Begin(Invasion1);
  EXPECT_EQ(BuffsOf("top"), "wind10 ");
  EXPECT_EQ(BuffsOf("low"), "wind10 fire10 wind20 ");  // the buffs of "top" arrive once, though two paths lead to "low"
  EXPECT_EQ(Own("low").GetBuffSet(false).TotalPowerBonus(), Battle::CustomFloat(4, -1));

  Beat("left");  // what comes over "left" is exhausted, and gives way to the same buff over "right"
  Begin(Invasion1);
  EXPECT_EQ(BuffsOf("low"), "wind10 fire1! wind10 ");
  // With both ways beaten, no active "wind" from above is left to take the place of the exhausted
  // one. The buff that "low" generates itself keeps its strength.
  Beat("right");
  Begin(Invasion1);
  EXPECT_EQ(BuffsOf("low"), "wind10 fire1! wind2! ");
}

TEST_F(WarBuffTest, BuffLevelsFollowDonations) {
  Client::TBuffMap record;
  record.Id = "wind";
  // The key is the total of donations at which a level is reached, not the price of that level
  // alone.
  for (const auto& [cost, skill] : {std::pair(50, "s0"), {100, "s1"}, {250, "s2"}}) {
    record.SkillProgressionMap[cost].ActiveSkill = skill;
  }
  BuffPool pool(std::make_shared<BuffMap>(record));
  std::string reported;
  // The listener is told whether the update led to another level: "!" if so, "." if just the
  // amount changed.
  pool.OnBuffContributionChanged.Add([&](auto&, bool isOtherLevel) { reported += isOtherLevel ? "!" : "."; });
  struct Case {
    int32_t Given, Index, Reached, Step;
    const char *Current, *Next;
  };
  // Index is the highest level whose cost is met, or -1. Progress counts from that level's cost:
  // 130 is 30 past 100, on a step of 250 - 100 = 150. At the top both values are 250, a full bar,
  // and the next buff is the current one. Below the first level, "s0" stands for both.
  for (const Case& is : std::initializer_list<Case>{{20, -1, 20, 50, "s0", "s0"},
                                                    {50, 0, 0, 50, "s0", "s1"},
                                                    {130, 1, 30, 150, "s1", "s2"},
                                                    {249, 1, 149, 150, "s1", "s2"},
                                                    {300, 2, 250, 250, "s2", "s2"},
                                                    {0, -1, 0, 50, "s0", "s0"}}) {
    pool.UpdateBuffPoolDonation(is.Given);
    EXPECT_EQ(pool.CurrentBuffIndex, is.Index) << is.Given;
    EXPECT_EQ(pool.IsAtMaximumBuff(), is.Index == 2);
    EXPECT_EQ(pool.GetBuffUpgradeStatus().CurrentValue, is.Reached) << is.Given;
    EXPECT_EQ(pool.GetBuffUpgradeStatus().MaxValue, is.Step) << is.Given;
    EXPECT_EQ(pool.GetCurrentBuff().BuffMapSkill.ActiveSkill, is.Current);
    EXPECT_EQ(pool.GetNextBuff().BuffMapSkill.ActiveSkill, is.Next);
    EXPECT_EQ(pool.GetOrderedBuffItems()[1].BuffUnlocked, is.Index >= 1);
  }
  // 20 and 249 stay on their level; 50, 130 and 300 rise, and falling back to 0 counts as a change
  // of level too.
  EXPECT_EQ(reported, ".!!.!!");
  // A buff without levels has no step to measure, and the status must cope with that.
  EXPECT_EQ(BuffPool(std::make_shared<BuffMap>(Client::TBuffMap())).GetBuffUpgradeStatus().MaxValue, 0);
}

}  // namespace
}  // namespace Quib
