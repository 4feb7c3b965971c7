// Whatever changes during a battle, it is paid for once, and gives its rewards or nothing.
#include "tests/app/samples/server/Changing/Changing.h"

namespace Quib {
namespace {

Action Fight(const std::string& mode, const Amount& price, const Amount& gain, const std::string& until = "") {
  return {.Name = mode,
          .Route = "/team " + mode,
          .Taps = "FIGHT... > /win... > Continue",
          .Price = price,
          .Gain = gain,
          .Until = until,
          .MayFail = true};
}

const Action _actions[] = {
    Fight("campaign", {"campaign_energy", 4}, {"gold", 300}),
    Fight("daily", {}, {"gold", 300}),
    Fight("raid", {"gold", 50}, {"gold", 150}),
    Fight("revenge", {}, {"gold", 60}, "the action was done on another device"),  // it can be taken only once
    Fight("arena", {}, {}, Weeks + ", an event is extended"),
    Fight("zaph", {"energy_arena", 1}, {"gold", 150}, Weeks),
    Fight("tower", {"energy_tower", 1}, {"gold", 50}, Weeks),
    Fight("war", {"energy_war", 1}, {}, Weeks),
    {.Name = "wins at once",
     .Route = "/team campaign > FIGHT > /win > Continue > Win",
     .Taps = "Win... > Continue",
     .Price = {"campaign_energy", 99 * 4},
     .Gain = {"gold", 99 * 300}},
    {.Name = "a second try",
     .Route = "/team tower wall > FIGHT > Fight > /win",
     .Taps = "Try again... > Heal... > Close > FIGHT > Fight...",
     .Price = {"energy_tower", 1},
     .Until = Weeks + ", the action was done on another device",  // the hero is wounded there
     .MayFail = true},
    {.Name = "defenders",
     .Route = "/house AllianceWars > ALLIANCE WARS > The heart > /place market > New team > Clear > Add a hero > Chief",
     .Taps = "DEFEND > Defend > Save...",
     .Times = Times::Once,
     .Earn =
         [](ChangingGame& game) {
           game.Perform("/preparation > /house AllianceWars > ALLIANCE WARS > Prepare > Home");
         }},
    {.Name = "an invasion's end",
     .Route = "/war begin > /house AllianceWars > ALLIANCE WARS",
     .Taps = "/war next > Continue",
     .Until = "the player is removed from the alliance, the action was done on another device"},
};

const std::vector<std::string> _found = {"campaign, the game restarts, before /win",
                                         "tower, the phone sleeps for weeks, before Continue",
                                         "war, the phone sleeps for hours, before /win"};

struct BattlesTest : testing::TestWithParam<Action> {};

TEST_P(BattlesTest, EachBattleGivesItsRewardsDespiteChanges) { PlayCells(GetParam(), _found); }
INSTANTIATE_TEST_SUITE_P(, BattlesTest, testing::ValuesIn(_actions), &TestNameOf);

}  // namespace
}  // namespace Quib
