// Whatever changes while the player claims a reward, it is given once, or a message says that it is too late.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/Towers.h"
#include "app/samples/server/Zaph.h"
#include "tests/app/samples/server/Changing/Changing.h"

namespace Quib {
namespace {

using Game = ChangingGame;

// ---- Earning rewards

void Restart(Game& game) { game.BeginAt(game.Server.Time()); }
// Lets whole days pass, so that midnight stays as near as the column needs it.
void Pass(Game& game, int32_t days) {
  game.Sleep(days * Game::Day);
  game.GoHome();
}
void OpenCalendars(Game& game) {
  game.Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Restart(game);
}
void WatchVideo(Game& game, const char* placement) {
  game.Server.Player()->Of<Samples::WatchedVideos>().ByPlacement[placement] = 1;
  Restart(game);
}

// The columns after which a reward of the day, or of the alliance, has ended.
const std::string _aDay = Weeks + ", midnight comes", _alliance = Weeks + ", the player is removed from the alliance",
                  _longer = ", an event is extended";  // but the reward still ends

Action Earned(const std::string& name, const std::string& route, const std::string& taps, const Amount& gain,
              const std::string& until = "", void (*earn)(Game&) = nullptr) {
  return {name, route, taps, {}, gain, Times::Once, earn, until};
}
const Action _actions[] = {
    Earned("a goal", "Goals", "Claim#2", {"gold", 100}, _aDay),
    Earned("an achievement", "Goals > Achievements", "Claim", {"potion_large", 1}),
    Earned("an event's goal", "Goals > Events", "Claim", {"wood", 10}, _aDay),
    Earned("the battle pass", "Battle pass", "Claim all... > Continue", {"gold", 300}, Weeks),
    Earned("a letter", "/link fablorn://inbox?message_id=present", "Claim", {"gold", 70}),
    Earned("a crate by mail", "Letter > A crate for you", "Claim", {"gold", 100}),
    Earned("a day of a calendar", "Letter > Calendar > A week of gifts", "Claim", {"gold", 100},
           "the shown time runs out", &OpenCalendars),
    Earned("the gem club", "Letter > Calendar > The gem club", "Claim", {"gems", 5}, "",
           [](Game& game) {
             OpenCalendars(game);
             game.Perform("Letter > Calendar > The gem club > Buy");
             game.GoHome();
           }),
    Earned("a star crate", "/house Battle > RAIDS", "Open", {"gold", 100}, _aDay + _longer),
    Earned("a crate that is ready", "/house Bank > BANKS", "Open... > Collect", {"gold", 100}, "",
           [](Game& game) {
             game.Perform("/house Bank > BANKS > Put it here > Slot1 > Chief > DEFEND > Defend");
             Pass(game, 1);
           }),
    Earned("an attack on the bank", "/house Bank > BANKS > Defence log", "Claim", {"gold", 20}, "",
           [](Game& game) {
             Samples::StealCrate(*game.Server.Player(), game.Server.Time());
             Restart(game);
           }),
    Earned("a check-in", "Alliance > Claim", "Claim and check in", {"gold", 650}, _aDay + _alliance),
    Earned("the alliance's crate", "Alliance", "Your crate is ready!", {"gold", 100}, _alliance,
           [](Game& game) {
             game.Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddCratePoints(call, 60); });
             Pass(game, 2);
           }),
    Earned("an expedition", "", "Vault", {"wood", 4}, "",
           [](Game& game) {
             game.Perform("Vault > Slot1 > Traveller#1 > Traveller#2 > Traveller#3 > Close > Home");
             Pass(game, 1);
           }),
    Earned("a boss's achievements", "/house ZaphEvent > BOSSES > The ogre's crew > Achievements", "Claim", {"gems", 3},
           _alliance,
           [](Game& game) {
             game.Server.RunAsPlayer(
                 [](Samples::ServerCall& call) { BeatBossStage(call, "crew_shallows", 900, {"crew_points"}); });
             Restart(game);
           }),
    Earned("a boss's end", "/house ZaphEvent", "BOSSES... > Continue", {"gold", 3000}, _alliance,
           [](Game& game) {
             game.Server.Player().Of<Samples::EventPoints>()->ByEvent["crew_race"] = 5000;
             Restart(game);
             Pass(game, 6);
           }),
    Earned("an event's end", "Leagues > The great race", "Claim... > Continue", {"gold", 300}, _aDay,
           [](Game& game) {
             game.Server.Player().Of<Samples::EventPoints>()->ByEvent["race_1"] = 120;
             Pass(game, 3);
           }),
    Earned("a season's end", "/house Battle > RAIDS", "Continue", {"gold", 500}, "",
           [](Game& game) { Pass(game, 28); }),
    // The message is shown again at the next start, where the tests close it.
    Earned("a new league", "", "Home > Continue", {"gold", 100},
           "the phone ends the game, the game restarts, the player visits another account, the action was done on "
           "another device",
           [](Game& game) { game.Perform("Goals > /give trophies 12000"); }),
    Earned("a tower's stash", "/link fablorn://gamemodes/event > THE LIGHTHOUSE > THE BELFRY", "Claim", {"gems", 5},
           Weeks,
           [](Game& game) {
             game.Perform("/link fablorn://gamemodes/event > THE LIGHTHOUSE > THE BELFRY > OK");
             Client::TEnduranceTowerState& climb = game.Server.Player()->Of<Samples::Climbs>().ByEvent.begin()->second;
             climb.CurrentStageId = "belfry_gate_3";
             climb.BattleState = Client::TEEnduranceTowerBattleState::COMPLETED;
             climb.StashLocked = false;
             Restart(game);
           }),
    Earned("atoms", "", "Heroes... > Collect", {"atom_north", 50}, "",
           [](Game& game) {
             game.Perform("/raise 3 29 2 0 chief");
             Restart(game);
           }),
    Earned("a tournament", "/house Arena > ARENA > Claim", "CLAIM", {"gold", 50}, _aDay + _longer,
           [](Game& game) { Pass(game, 3); }),
    Earned("a war", "/house AllianceWars > ALLIANCE WARS", "War rewards... > Tap for your rewards > Continue",
           {"gold", 2000}, _alliance + _longer,
           [](Game& game) {
             game.Perform("/war begin > /war next > /war next > /war next");
             game.Perform("/house AllianceWars > ALLIANCE WARS > Continue > Home");
           }),
    Earned("a spin for a video", "/house Wheel > WHEEL", "Free!", {}, "",
           [](Game& game) { WatchVideo(game, "GACHA"); }),
    Earned("an offer for a video", "/house Store > SHOP > Gems and more", "Free", {"wood", 10}, "",
           [](Game& game) { WatchVideo(game, "STOREOFFER"); }),
};

const std::vector<std::string> _found = {
    "the battle pass, the action was done on another device, before Claim all",
    "a check-in, the action was done on another device",
    "atoms, the action was done on another device, before Heroes",
    "a war, the phone sleeps for weeks, before War rewards",
    "a new league, the phone sleeps for weeks, after Continue",
};

struct ClaimsTest : testing::TestWithParam<Action> {};

TEST_P(ClaimsTest, EachRewardIsGivenOnceDespiteChanges) { PlayCells(GetParam(), _found); }
INSTANTIATE_TEST_SUITE_P(, ClaimsTest, testing::ValuesIn(_actions), &TestNameOf);

}  // namespace
}  // namespace Quib
