// Whatever changes during a purchase, the player pays the shown price once, and gets the item.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/LoginCalendars.h"
#include "tests/app/samples/server/Changing/Changing.h"

namespace Quib {
namespace {

using Game = ChangingGame;

const std::string _gold = "/house Store > SHOP > Gold", _promotions = "/house Store > SHOP > Promotions",
                  _chief = "/raise 3 2 1 0 chief > /give piece_chief 50 iron 5 > Heroes > Chief",
                  _gadget = "/give iron 10 > Heroes > Chief > GadgetsTab > Slot1 > Show all > ListedGadget",
                  _boosts = "/house StatBoost > ARENA BOOSTS",
                  _name = "Portrait > EditName > =", _gifts = "/house DailyChallenges > CHALLENGES > GIFT GRAB > Play",
                  _travellers = "Vault > Slot1 > Traveller#1 > Traveller#2 > Traveller#3 > Close > Instant rewards",
                  _tower = "/tower exhaust > /house EventCampaign > Lighthouse > Tower > TowerCard > Battle",
                  _war = "/house AllianceWars > ALLIANCE WARS > Blessings";
const std::string _cubes = "e52667d6-ec2d-9012-8ad2-974474469e03", _coins = "281d9e61-165d-945a-854f-a22939a82242";

// ---- Preparations

void OpenCalendars(Game& game) {
  game.Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  game.BeginAt(game.Server.Time());
}
void UseUpWins(Game& game) {
  game.Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  game.BeginAt(game.Server.Time());
}
void Boost(Game& game) { game.Perform(_boosts + " > Boost > Buy > Buy > Close > Close > Home"); }
void TakeName(Game& game) { game.Perform(_name + "Bob > Save > Close"); }
void LeaveAlliance(Game& game) { game.Perform("/alliance kick > Alliance > OK"); }
void Travel(Game& game) { game.Perform(_travellers + " > Collect > Continue > Home"); }
void BeginWar(Game& game) { game.Perform("/war begin"), game.Wait(1); }

void Pick(Game& game, const std::string& card) {  // as soon as the cards have been dealt
  const int32_t count = game.Server.Count("/giftGrab/hit");
  for (int32_t i = 0; i < 20 && game.Server.Count("/giftGrab/hit") == count; ++i) game.Perform(card);
}
void FindBang(Game& game) {
  game.Perform(_gifts), Pick(game, "Body"), Pick(game, "Body#4");
  game.BeginAt(game.Server.Time());
}
void FindGift(Game& game) {
  game.Perform(_gifts), Pick(game, "Body"), game.Wait(7);
  game.Perform("Take it and go > Leave > Home"), game.GoHome(), game.Wait(1);
}

const Action _actions[] = {
    {"a bag", "/give gems -49700 > " + _gold, "Buy#2 > Yes", {"gems", 220}, {"gold", 12'000}},
    {"two bags", "/give gems -49450 > " + _gold, "Buy#2 > Buy > Yes", {"gems", 440}, {"gold", 24'000}},
    {"tickets", "/give gold -47000 > /house Store > SHOP > Tickets", "Buy#1", {"gold", 2000}, {"ticket", 10}},
    {"energy", "Energy", "Buy", {"gems", 15}, {"campaign_energy", 20}, Times::Once},
    {"an offer", "/give gems -49000 > /house Store > SHOP", "Buy#2 > Yes", {"gems", 900}, {"golden_ticket", 12}},
    {"an offer for money", _gold, "Buy#3", {"$", 1}, {"gold", 80'000}, Times::Once},
    {"an offer at home", "Storm", "Buy", {"$", 1}, {"iron", 40}, Times::Once},
    {"the battle pass", "Battle pass > Unlock", "Buy", {"$", 1}, {"gems", 100}, Times::Once},
    {"the gem club",
     "Letter > Calendar > The gem club",
     "Buy",
     {"gold", 1000},
     {"gems", 5},
     Times::Once,
     &OpenCalendars},
    {"a promotion", _promotions, "Buy#2", {"gold", 100}, {}, Times::Once},  // the next day's cost the same
    {"new promotions", _promotions, "New offers > Yes", {"gems", 5}, {}, Times::Once},
    {"a spin", "/house Wheel > WHEEL", "Spin x1", {"ticket", 1}},
    {"ten spins", "/house Wheel > WHEEL", "Spin x10 > Yes", {"ticket", 9}},
    {"ten prizes", "/house Wheel > WHEEL > Spin x10 > Yes", "Skip"},
    {"a crate", "/house Bank > BANKS", "OpenNow > Yes", {"gems", 5}},
    {"more wins",
     "/house Arena > ADVENTURES > THE NORTH > THE PEAKS",
     "More wins > Yes",
     {"gems", 5},
     {},
     Times::Once,
     &UseUpWins},
    {"a hero", "/give piece_ember 10 > Heroes > Unlock", "Unlock", {"piece_ember", 10}, {"heroes", 1}, Times::Once},
    {"a rank", _chief, "Rank up", {"gold", 200}, {"ranks", 1}},
    {"levels", _chief, "Level up > Confirm", {"gold", 6900}, {"levels", 5}, Times::Once},
    {"an evolution", _chief + " > Evolve", "Evolve", {"iron", 2}, {"evolutions", 1}},
    {"a gadget's level", _gadget, "Level up > Level up#1", {"iron", 12}, {"gadget levels", 1}, Times::Once},
    {"a boost", _boosts + " > Boost > Buy", "Buy", {_cubes, 2}, {"boosts", 1}, Times::Once},
    {"other boosts", _boosts, "Reset > Reset#1", {"gold", 10}, {_cubes, 2}, Times::Once, &Boost},
    {"a new name", _name + "Hazel", "Save", {"gems", 50}, {"Hazel", 1}, Times::Once, &TakeName},
    {"an alliance", "Alliance > Create > =Owls", "Create#2", {"gold", 1000}, {}, Times::Once, &LeaveAlliance},
    {"a bang", _gifts, "Keep going > Yes", {"gems", 20}, {}, Times::Once, &FindBang},
    {"a second game", _gifts, "Play", {"gems", 5}, {}, Times::Once, &FindGift},
    {"an expedition", _travellers, "Yes", {"gems", 10}, {}, Times::Once, &Travel},
    {"healing", _tower + " > Slot1 > Judge > Heal", "Heal", {"iron", 1}, {}, Times::Once},
    {"a blessing", _war + " > Donate coins > Slider", "Donate", {_coins, 250}, {}, Times::Once, &BeginWar},
    {"the war shop", _war + " > War shop", "Buy > Yes", {"gems", 15}, {}, Times::Once, &BeginWar},
};

const std::vector<std::string> _found = {
    "ten spins, the player leaves by Home, after Skip",
    "other boosts, the action was done on another device, before Reset#1",
    "a new name, the action was done on another device",
    "the war shop, the action was done on another device, before Yes",
};

struct PaymentsTest : testing::TestWithParam<Action> {};

TEST_P(PaymentsTest, EachPurchaseCostsTheShownPriceOnce) { PlayCells(GetParam(), _found); }
INSTANTIATE_TEST_SUITE_P(, PaymentsTest, testing::ValuesIn(_actions), &TestNameOf);

}  // namespace
}  // namespace Quib
