// The texts of the sample game, which lie in many files.
#include <gtest/gtest.h>

#include <set>

#include "app/samples/game/GameBundles.h"

TEST(TextsTest, EachKeyStandsOnce) {
  std::istringstream lines(Quib::AllTexts());
  std::set<std::string> keys, twice;
  for (std::string line; std::getline(lines, line);) {
    const std::string key = line.substr(0, line.find('|'));
    if (!keys.insert(key).second) twice.insert(key);
  }
  EXPECT_GT(keys.size(), 100u);
  EXPECT_EQ(twice, std::set<std::string>());
}
