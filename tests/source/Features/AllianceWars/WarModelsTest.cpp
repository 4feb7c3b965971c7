// A war from the server's records: its phases, its two maps, and which member looks at which node.
#include "protocol/war_scores.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using enum EAllianceWarsPhase;

struct WarModelsTest : WarTest {
  WarModelsTest() {
    Place("gate", {"tower", "harbour"}, "wind");
    Client::TWarNode& tower = Place("tower", {}, "wind");
    tower.WarNodeType->NodeVisualType = int32_t(ENodeType::Tower);
    Place("harbour", {"nowhere"}).WarZone = int32_t(EWarZone::Left);
  }
  static std::string IdOf(const Engine::Ref<WarNodeStateInfo>& node) { return node ? node->Id : "none"; }
};

// ---- Phases

TEST_F(WarModelsTest, PhaseStartsAreComputedFromTheCurrentPhase) {
  Client::AllianceWarConfig& config = *Evaluation.AllianceWarConfig;
  config.EnlistmentDuration = 100'000;
  config.PreparationDuration = 50'000;
  config.InvasionDuration = 20'000;
  config.EndDate = 1'300'000;
  struct Case {
    Phase Now;
    int64_t Began;
    std::map<Phase, int64_t> Starts;  // in seconds
    int64_t CelebrationLasts;
  };
  for (const Case& is : std::initializer_list<Case>{
           {Enlistment,
            0,
            {{Preparation, 1100},
             {Matchmaking, 1150},
             {PreInvasion, 1150},
             {Invasion1, 1150},
             {Invasion2, 1170},
             {Invasion3, 1190},
             {Celebration, 1210},
             {OutOfWar, 1000}},
            90},
           {Preparation, 1'120'000, {{Preparation, 1120}, {Matchmaking, 1170}, {Invasion1, 1170}}, 70},
           {Invasion1, 1'160'000, {{Matchmaking, 1150}, {Invasion1, 1160}, {PreInvasion, 1160}}, 80},
           {Invasion2, 1'175'000, {{Invasion1, 1150}, {Invasion2, 1175}, {Invasion3, 1195}}, 85},
           {Celebration, 1'215'000, {{Invasion3, 1190}, {Celebration, 1215}}, 85}}) {
    config.CurrentPhase = int32_t(is.Now);
    config.CurrentPhaseStartTime = is.Began;
    const AllianceWarsConfigurationData war(config, 1'000'000);
    for (const auto& [phase, start] : is.Starts) {
      EXPECT_EQ(war.GetStartDatePhase(phase), start * 1000) << Engine::EnumName(is.Now) << Engine::EnumName(phase);
    }
    EXPECT_EQ(war.GetPhaseEndTimestamp(Celebration), 1'300'000);
    Time.Now = war.GetStartDatePhase(Celebration);
    EXPECT_EQ(war.GetPhaseDuration(Celebration), is.CelebrationLasts);
    EXPECT_EQ(war.GetStartDatePhase(Idle), 0);
  }
  Evaluation.StartDate = 1'000'000;
  config.CurrentPhaseStartTime = 1'120'000;
  EXPECT_EQ(Begin(Preparation).GetCurrentPhaseEndTimestamp(), 1'170'000);
  Time.Now = 1'172'500;
  EXPECT_EQ(Facade.Event->GetCurrentPhaseDuration(), -2);
  EXPECT_EQ(Begin(OutOfWar).GetCurrentPhaseEndTimestamp(), -1);
}

// ---- Maps

TEST_F(WarModelsTest, MapsCountNodesByZone) {
  Node("owls", "harbour") = Defended("ann", 1, 1);
  Node("owls", "tower") = Defended("");
  Begin(Invasion1);
  const auto map = Facade.Event->GetMapData("");
  using Count = WarMapStateInfo::Count;
  EXPECT_EQ(map->GetTotalAndAssignedNodesCount(EWarZone::Center), Count(1, 2));
  EXPECT_EQ(map->GetTotalAssignedNodesByZone(EWarZone::Left), Count(1, 1));
  EXPECT_EQ(map->GetTotalDefeatedTeamsByZone(EWarZone::Left), Count(1, 6));
  EXPECT_EQ(map->GetTotalTowerNodes(), Count(0, 1));  // the only tower has no defender
  EXPECT_EQ(map->GetTotalAndAssignedNodesCount(EWarZone::Top), Count());
  EXPECT_TRUE(map->HasNodeAssignmentIncomplete(EWarZone::Left));
  EXPECT_EQ(map->GetBuffIdsByZone(EWarZone::Center), Ids({"wind"}));
  EXPECT_EQ(map->GetBuffNodesByZone(EWarZone::Center).size(), 2u);
  EXPECT_EQ(IdOf(map->GetPlayerAssignedNode()), "harbour");
  EXPECT_EQ(IdOf(map->GetPlayerAssignedNodeByZone(EWarZone::Center)), "none");
  const auto routes = map->Config->GetNodeConfig("tower")->GetParentBuffNodes();
  ASSERT_EQ(routes.size(), 1u);
  EXPECT_EQ(routes[0]->Id, "gate");
}

TEST_F(WarModelsTest, TheOpponentIsKnownOnlyDuringInvasions) {
  State.WarGroup->CurrentInvasion->ScoreA->Wins = 7;  // the foxes' score
  State.WarGroup->WarPlayerInvasion->VictoriesPerNode = {{"gate", 2}};
  Client::TWarInvasion second;
  second.Invasion = 2;
  second.AllianceA = "owls";
  second.AllianceB = "foxes";
  State.WarGroup->Invasions = {second, second};
  State.WarGroup->Invasions[0].Invasion = 9;  // there is no ninth invasion
  Begin(Invasion2);
  const auto war = Facade.GetWarGroupStateInfo();
  EXPECT_EQ(Facade.Event->GetCurrentOpponentId(), "foxes");
  EXPECT_EQ(war->Invasion->EnemyScore.Wins, 7);
  EXPECT_EQ(war->EnemyAlliancesByInvasion, Ids({"", "foxes"}));
  EXPECT_EQ(Enemy("gate").PlayerWins, 2);
  EXPECT_EQ(Enemy("tower").PlayerWins + Own("gate").PlayerWins, 0);
  EXPECT_FALSE(war->GetMapData("bears"));

  EXPECT_EQ(Begin(Celebration).GetEnemyItemAlliance(), nullptr);
  EXPECT_FALSE(Facade.Event->GetMapData("foxes"));
  State.WarGroup = Client::TWarGroupState();  // a state without values
  EXPECT_FALSE(Begin(Invasion1).GetMapData("")->IsMaxAssignedNodesReached());
  EXPECT_EQ(Facade.Event->GetEnemyItemAlliance(), nullptr);
}

// ---- What was given for buffs

TEST_F(WarModelsTest, DonationsCountForTheirWarAndAlliance) {
  const auto given = [&](const std::shared_ptr<AllianceBuffCache>& buffs) {
    return buffs->GetDefenseBuffById("wind")->CurrentValue;
  };
  auto& maps = State.WarGroup->AlliancesWarMaps;
  maps["owls"].DefenseBuffsCoinDonation = {{"wind", 100}, {"unknown", 5}};
  maps["foxes"].DefenseBuffsCoinDonation = {{"wind", 40}};
  Begin(Invasion1);
  const auto pool = OwnBuffs->GetDefenseBuffById("wind");
  OwnBuffs->UpdateDefenseBuffContribution("wind", 150);
  OwnBuffs->UpdateDefenseBuffContribution("wind", 120);  // an older sum that comes late changes nothing
  Begin(Invasion1);
  EXPECT_EQ(given(OwnBuffs), 150);
  EXPECT_EQ(given(EnemyBuffs), 40);
  EXPECT_EQ(OwnBuffs->GetDefenseBuffById("wind"), pool);  // the same object: its listeners go on
  EXPECT_EQ(OwnBuffs->GetDefenseBuffs().size(), 1u);
  EXPECT_EQ(Facade.Event->GetBuffPoolByNode(Enemy("gate")), EnemyBuffs->GetDefenseBuffById("wind"));

  State.WarGroup->CurrentInvasion->AllianceA = "bears";  // the next enemy
  maps["bears"] = {};
  Begin(Invasion2);
  EXPECT_EQ(given(EnemyBuffs), 0);
  EXPECT_EQ(given(OwnBuffs), 150);
  for (const auto& next : {std::pair("next war", 0), {"next war", 7}}) {  // the same event comes again after a week
    Evaluation.EventId = next.first;
    Evaluation.StartDate = next.second;
    Begin(Invasion1);
    EXPECT_EQ(given(OwnBuffs), 100) << next.second;
    OwnBuffs->UpdateDefenseBuffContribution("wind", 150);
  }
}

// ---- Who looks at which node

TEST_F(WarModelsTest, AMemberCanViewOnlyOneNodeAtATime) {
  Begin(Preparation);
  const auto war = Facade.GetWarGroupStateInfo();
  const auto look = [&](const char* player, const char* node, bool isViewing = true, int64_t time = 5) {
    war->UpdateDefenderScreenViewer(player, player, node, "owls", isViewing, time);
  };
  const auto viewers = [&] { return Own("gate").NodeBusyInfo.PlayerId + "," + Own("tower").NodeBusyInfo.PlayerId; };
  look("bob", "gate");
  look("bob", "nowhere");
  look("bob", "tower");
  EXPECT_EQ(viewers(), ",bob");
  look("eve", "tower");
  look("bob", "tower", false);  // eve stays
  EXPECT_EQ(viewers(), ",eve");
  look("bob", "gate");
  war->ClearAllViewersExceptParamList({"bob"});
  EXPECT_EQ(viewers(), "bob,");
  war->ClearAllViewersExceptParamList({});
  EXPECT_EQ(viewers(), ",");
  look("bob", "gate", false, 7);
  look("bob", "gate", true, 6);  // bob's earlier message comes late and changes nothing
  EXPECT_EQ(viewers(), ",");
}

// ---- Scores

TEST_F(WarModelsTest, TheScoreRanksKnownPlayersAndExpiresAfterAMinute) {
  Begin(Celebration);
  Client::TGetAllianceWarOverallScoreResponse score;
  score.AllianceRanking = {{1, "foxes"}, {2, "bears"}, {3, "owls"}};
  score.AllianceStats = {{"foxes", {}}, {"bears", {}}, {"owls", {}}};
  score.PlayerRanking = {{1, "bob"}, {2, "nobody"}, {3, "ann"}};
  for (const char* id : {"ann", "bob"}) score.PlayerStats[id].AllianceId = "owls";
  Time.Now = 5000;
  const WarOverallScoreStateInfo info(score, Facade.GetWarGroupStateInfo()->Alliances);
  EXPECT_EQ(info.GetPlayerAlliancePosition(), 3);
  ASSERT_EQ(info.PlayersRanking.size(), 2u);
  EXPECT_TRUE(info.PlayersRanking[1]->IsCurrentPlayer && !info.PlayersRanking[0]->IsCurrentPlayer);
  EXPECT_EQ(info.PlayersRanking[1]->Position, 3);
  Time.Now += 59'999;
  EXPECT_TRUE(info.IsUpdated());
  Time.Now += 1;
  EXPECT_FALSE(info.IsUpdated());
}

}  // namespace
}  // namespace Quib
