/*
 * Checks that sorting by TextOrder::KeyOf keeps accented letters beside their plain ones and puts
 * lower case before upper case.
 */
#include "source/Common/Util/TextOrder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

using namespace Quib;

TEST(TextOrderTest, WordsAreSortedAlphabeticallyForReaders) {
  const std::vector<std::string> expected{"",      "Ash",  "cote",  "Cote",  "côte",
                                          "cotes", "Élan", "Ember", "zebra", "Ωmega"};
  std::vector<std::string> words(expected.rbegin(), expected.rend());
  std::ranges::sort(words, {}, &TextOrder::KeyOf);
  EXPECT_EQ(words, expected);
  // A difference after 500 equal letters must still count.
  const std::string longWord(500, 'x');
  EXPECT_LT(TextOrder::KeyOf(longWord), TextOrder::KeyOf(longWord + "a"));
}
