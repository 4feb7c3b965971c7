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
    Fight("revenge", {}, {"gold", 60}, "he has done it on another device"),  // it can be taken only once
    Fight("arena", {}, {}, Weeks + ", an event goes on for longer"),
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
     .Until = Weeks + ", he has done it on another device",  // the hero is wounded there
     .MayFail = true},
    {.Name = "defenders",
     .Route = "/house AllianceWars > ALLIANCE WARS > The heart > /place market > New team > Clear > Add a hero > Chief",
     .Taps = "DEFEND > Defend > Save...",
     .Times = Times::Once,
     .Earn =
         [](ChangingGame& game) { game.Take("/preparation > /house AllianceWars > ALLIANCE WARS > Prepare > Home"); }},
    {.Name = "an invasion's end",
     .Route = "/war begin > /house AllianceWars > ALLIANCE WARS",
     .Taps = "/war next > Continue",
     .Until = "he is thrown out of his alliance, he has done it on another device"},
};

const std::vector<std::string> _found = {"campaign, the game begins anew, before /win",
                                         "tower, weeks in a pocket, before Continue",
                                         "war, hours in a pocket, before /win"};

struct HeFightsTest : testing::TestWithParam<Action> {};

TEST_P(HeFightsTest, EachBattleGivesItsRewardsDespiteChanges) { PlayCells(GetParam(), _found); }
INSTANTIATE_TEST_SUITE_P(, HeFightsTest, testing::ValuesIn(_actions), &TestNameOf);

}  // namespace
}  // namespace Quib
