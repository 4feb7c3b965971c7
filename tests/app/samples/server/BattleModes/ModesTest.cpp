// Every mode that is fought: how its battles end, and what may go wrong on the way. A new mode is a row.
#include "app/samples/server/Battles.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/Towers.h"
#include "app/samples/server/Wars.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Raids/IRevengeService.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct PlayedMode {
  std::string Name, Stage, EndScreen;
  std::string Price;  // an item of the catalogue
  int32_t Cost;
  std::vector<std::string> Calls;  // that a battle takes, from the choice of the opponent on
  bool BringsItems = true;         // when it is won
  void (*Prepare)(PlayedModes& game) = [](PlayedModes&) {};
  friend std::ostream& operator<<(std::ostream& out, const PlayedMode& mode) { return out << mode.Name; }
};

static void LoseCrate(PlayedModes& game) {
  Samples::StealCrate(game.Server.World()->Players.begin()->second, game.Server.Time());
  Engine::Ref<IRevengeService>(Collaborator())->RequestCratesList();
  ASSERT_TRUE(game.App->FramesUntil([] {
    const auto crates =
        PlayedGame::Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
    return std::ranges::count(crates, ECrateContestState::RevengeAvailable, &PlayerItemCrate::ContestState) > 0;
  }));
}

static void GoToWar(PlayedModes& game) {
  {
    auto world = game.Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), game.Server.Channel, game.Server.Time(),
                               world->Players.begin()->second);
  }
  PlayedGame::Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  const auto alliance = PlayedGame::Locator().Resolve<AllianceFacade>();
  ASSERT_TRUE(game.App->FramesUntil([alliance] { return alliance->IsPlayerInAlliance(); }));
}

static void ClimbAnew(PlayedModes& game) {  // with everybody unhurt
  game.Server.World()->Players.begin()->second.Of<Samples::Climbs>().ByEvent.clear();
  PlayedGame::Locator().Resolve<EnduranceTowerFacade>()->SetStateCacheOutdated("climb_1");
}

static const PlayedMode _modes[] = {
    {.Name = "campaign",
     .Stage = "stage_pier",
     .EndScreen = "END_MATCH_CAMPAIGN",
     .Price = "campaign_energy",
     .Cost = 4,
     .Calls = {"/campaign/v2/startStageV3", "/battle/finish", "/campaign/v2/getUpdatedCampaignInfo"}},
    {.Name = "raid",
     .EndScreen = "END_MATCH_COMPETITIVE",
     .Price = "gold",
     .Cost = 50,
     .Calls = {"/matchmaking/v1/search", "/playerraid/v2/startRaid", "/battle/finish"}},
    {.Name = "revenge",
     .EndScreen = "END_MATCH_COMPETITIVE",
     .Price = "gold",
     .Cost = 50,
     .Calls = {"/playerraid/revengeInfo", "/playerraid/v2/startRevenge", "/battle/finish"},
     .Prepare = &LoseCrate},
    {.Name = "arena",
     .EndScreen = "END_MATCH_ARENA",
     .Price = "gold",
     .Cost = 0,
     .Calls = {"/arena/v2/startBattle", "/battle/finish", "/arena/getLeaderboard"},
     .BringsItems = false},
    {.Name = "zaph",
     .Stage = "kraken_shallows",
     .EndScreen = "END_MATCH_ZAPH",
     .Price = "energy_arena",
     .Cost = 1,
     .Calls = {"/zaph/alliance/startZaphStageBattle", "/battle/finish"}},
    {.Name = "tower",
     .EndScreen = "END_MATCH_ENDURANCE",
     .Price = "campaign_energy",
     .Cost = 1,
     .Calls = {"/enduranceTower/getState", "/enduranceTower/startStage", "/battle/finish"},
     .Prepare = &ClimbAnew},
    {.Name = "war",
     .EndScreen = "END_MATCH_ALLIANCE_WARS",
     .Price = "energy_arena",
     .Cost = 1,
     .Calls = {"/alliancewar/startNodeAttack", "/battle/finish"},
     .BringsItems = false,
     .Prepare = &GoToWar},
};

struct ModesTest : PlayedModes, testing::WithParamInterface<PlayedMode> {
  void SetUp() override {
    PlayedModes::SetUp();
    ModePlayer::Stage = GetParam().Stage;
  }
  bool Fight() {
    GetParam().Prepare(*this);
    return PlayedModes::Fight(GetParam().Name);
  }
  bool IsOver() {  // for the server
    return !Server.World()->Players.begin()->second.Of<Samples::Battles>().Open;
  }
};
INSTANTIATE_TEST_SUITE_P(Of, ModesTest, testing::ValuesIn(_modes), [](const auto& mode) { return mode.param.Name; });

TEST_P(ModesTest, ABattleIsWonLostOrSurrendered) {
  const PlayedMode& mode = GetParam();
  enum Outcome { Won, Lost, Surrendered };
  for (const Outcome outcome : {Won, Lost, Surrendered}) {
    SCOPED_TRACE(outcome);
    ModePlayer::Team = outcome == Lost ? std::vector<std::string>{"wall"} : std::vector<std::string>();
    UnseenBattle::Decide = {};
    if (outcome == Surrendered) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    const int32_t before = Has(mode.Price);
    ASSERT_TRUE(Fight());
    EXPECT_TRUE(Shows(mode.EndScreen));
    EXPECT_EQ(End()->IsVictory, outcome == Won);
    EXPECT_EQ(End()->IsSurrender, outcome == Surrendered);
    EXPECT_EQ(!End()->Rewards.empty(), outcome == Won && mode.BringsItems);
    EXPECT_TRUE(IsOver());
    int32_t gained = 0;
    for (const auto& reward : End()->Rewards) gained += reward->ItemId == mode.Price ? reward->Amount : 0;
    EXPECT_EQ(Has(mode.Price), before - mode.Cost + gained);
    EXPECT_TRUE(Leave());
  }
}

TEST_P(ModesTest, AfterAnyMishapThePlayerFightsOn) {
  FightOnAfterMishaps(GetParam().Name, GetParam().Calls, [this] { GetParam().Prepare(*this); });
}

}  // namespace
}  // namespace Quib
