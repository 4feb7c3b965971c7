// Whatever changes while he pays: he pays once what he has read, and has it.
#include "tests/app/samples/server/Changing/Changing.h"

namespace Quib {
namespace {

const Deed _deeds[] = {
    {"a bag", "/give gems -49700 > /house Store > SHOP > Gold", "Buy#2 > Yes", {"gems", 220}, {"gold", 12'000}},
    {"two bags",
     "/give gems -49450 > /house Store > SHOP > Gold",
     "Buy#2 > Buy > Yes",
     {"gems", 440},
     {"gold", 24'000}},
    {"tickets", "/give gold -47000 > /house Store > SHOP > Tickets", "Buy#1", {"gold", 2000}, {"ticket", 10}},
    {"an offer for money", "/house Store > SHOP > Gold", "Buy#3", {"$", 1}, {"gold", 80'000}, Times::Once},
    {"a spin", "/house Wheel > WHEEL", "Spin x1", {"ticket", 1}},
    {"ten spins", "/house Wheel > WHEEL", "Spin x10 > Yes > Skip", {"ticket", 9}},
    {"a crate", "/house Bank > BANKS", "OpenNow > Yes", {"gems", 5}},
};

const std::vector<std::string> _found = {"ten spins, he leaves by Home, after Skip"};

struct HePaysTest : testing::TestWithParam<Deed> {};

TEST_P(HePaysTest, OnceWhatHeHasRead) { PlayCells(GetParam(), _found); }
INSTANTIATE_TEST_SUITE_P(, HePaysTest, testing::ValuesIn(_deeds), [](const auto& info) {
  std::string name = info.param.Name;
  std::ranges::replace(name, ' ', '_');
  return name;
});

}  // namespace
}  // namespace Quib
