// Whatever the battle's files contain, a battle ends with a verdict or with one clear message.

#include <gtest/gtest.h>

#include "tests/source/Battle/DataImport/DamagedData.h"

static bool IsLongRun() { return std::getenv("LONG_RUNS") != nullptr; }

TEST(DamagedDataTest, ABattleWithDamagedDataEndsWithAReason) {
  const int32_t rounds = IsLongRun() ? 50 : 1;
  uint32_t seed = 0;
  for (const char* file : {"ac_ember.json", "ac_morph.json", "ac_thorn.json", "ac_sage.json", "mend_ai.json",
                           "stats_ogre.json", "_global_data.json", "battle.json"}) {
    for (int32_t round = 0; round < rounds; ++round) {
      std::string input = DamagedData::GetSample(file);
      for (int32_t damage = 0; damage < 3; ++damage) {
        input = DamagedData::Damage(input, ++seed);
        ASSERT_EQ(DamagedData::FindFault(input), "") << input;
      }
    }
  }
}

TEST(DamagedDataTest, TheFuzzerFindsNothing) {
  if (!IsLongRun()) GTEST_SKIP() << "a long run";
  EXPECT_EQ(std::system("tests/source/Battle/DataImport/fuzz.sh 120"), 0);
}
