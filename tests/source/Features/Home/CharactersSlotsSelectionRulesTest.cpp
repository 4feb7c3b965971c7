// Tests which characters stand in which places of the town.
#include "source/Features/Home/CharactersSlotsSelectionRules.h"

#include <gtest/gtest.h>

#include "source/Features/Home/HomeScreenServiceOnline.h"

namespace Quib {
namespace {

struct Home {
  const char* Name;
  std::map<std::string, std::vector<std::string>> Events;
  std::set<std::string> Unlocked;
  std::string MostPowerful, Preferred;
  CharactersSlotsSelectionRules::CharactersBySlot Expected;
};

TEST(CharactersSlotsSelectionRules, EventCharactersComeFirstThenStrongestThenFavourites) {
  const std::set<std::string> anybody{"ann", "ben", "cat"};
  const Home homes[] = {
      {"nobody is unlocked", {}, {}, "", "", {}},
      {"an event shows a hero the player lacks", {{"gate", {"dan"}}}, {}, "", "", {{"gate", "dan"}}},
      {"or rather one the player has", {{"gate", {"dan", "ben"}}}, {"ben"}, "ben", "ben", {{"gate", "ben"}}},
      {"an event without a character leaves the place to others",
       {{"gate", {""}}},
       {"ben"},
       "ben",
       "",
       {{"gate", "ben"}}},
      {"nobody stands twice", {{"gate", {"dan"}}, {"well", {"dan"}}}, {}, "", "", {{"gate", "dan"}}},
      {"the strongest comes first, the favourite second",
       {},
       anybody,
       "cat",
       "ann",
       {{"gate", "cat"}, {"well", "ann"}, {"tree", "ben"}}},
      {"the strongest goes where it is allowed",
       {{"gate", {"ann"}}},
       anybody,
       "cat",
       "",
       {{"gate", "ann"}, {"well", "cat"}, {"tree", "ben"}}},
      {"a favourite who may stand nowhere else", {}, {"dan"}, "dan", "dan", {{"well", "dan"}}},
  };
  for (const Home& home : homes) {
    SCOPED_TRACE(home.Name);
    CharactersSlotsData slots;
    for (const char* slot : {"gate", "well", "tree"}) slots.Default[slot] = anybody;
    for (const auto& [slot, characters] : home.Events) {
      for (const std::string& character : characters) slots.Override[slot].push_back({character});
    }
    std::mt19937 random(1);
    CharactersSlotsSelectionRules rules(slots, {home.Unlocked, home.MostPowerful, home.Preferred}, random);
    EXPECT_EQ(rules.SelectCharacters({"gate", "well", "tree", "nowhere"}), home.Expected);
  }
}

}  // namespace
}  // namespace Quib
