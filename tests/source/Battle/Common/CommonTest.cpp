#include <gtest/gtest.h>

#include "source/Battle/Common/BattleLoggerMessageRouter.h"
#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Common/Xorshift32Random.h"

using Quib::Battle::BattleDebugFormatHelper;
using Quib::Battle::BattleLoggerMessageRouter;
using Quib::Battle::BattlePooledList;
using Quib::Battle::Xorshift32Random;

// Some draws lie in the top remainder of their range, where the generator gives the excluded bound.
TEST(Xorshift32RandomTest, IndexStaysInsideTheListWithTheSameDraws) {
  int topValues = 0;
  for (int32_t seed = 1; seed < 2000000 && topValues == 0; ++seed) {
    Xorshift32Random plain(seed), index(seed);
    int32_t drawn = plain.Next(0, 100000);
    int32_t place = index.NextIndex(100000);
    topValues += drawn == 100000;
    ASSERT_EQ(place, std::min(drawn, 99999));
    ASSERT_EQ(plain.Next(), index.Next());
  }
  EXPECT_GT(topValues, 0);
}

TEST(BattlePooledListTest, GivesItsRoomBackOnceAndEmpty) {
  auto first = BattlePooledList<std::string>::Get();
  auto second = BattlePooledList<std::string>::Get();
  first.resize(100, "x");
  const std::string* room = first.data();
  first.Dispose();
  first.Dispose();
  EXPECT_TRUE(first.empty());
  BattlePooledList<std::string> again, other;
  EXPECT_EQ(again.data(), room);
  EXPECT_NE(other.data(), room);
  EXPECT_TRUE(again.empty());
  EXPECT_GE(again.capacity(), 100u);
}

TEST(BattleLoggerMessageRouterTest, FillsInAndFallsBackToTheConsole) {
  BattleLoggerMessageRouter router;
  testing::internal::CaptureStdout();
  testing::internal::CaptureStderr();
  router.RaiseLogMessage("to nobody");
  router.RaiseLogErrorMessage("lost {0}", "x");
  EXPECT_NE(testing::internal::GetCapturedStdout().find("Info: 'to nobody'"), std::string::npos);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("Error: 'lost x'"), std::string::npos);

  std::vector<std::string> heard;
  BattleLoggerMessageRouter::Listener listener = [&heard](const std::string& text) { heard.push_back(text); };
  router.AddLogInfoListener(listener);
  router.AddLogInfoListener(listener);
  router.RemoveLogInfoListener(listener);
  router.RaiseLogMessage("{0} of {1}", "one", 2);
  router.RaiseLogMessage("a {brace} stays", "x");
  router.RaiseLogMessage("{0}");
  EXPECT_EQ(heard, (std::vector<std::string>{"one of 2", "a {brace} stays", "{0}"}));
}

TEST(BattleDebugFormatHelperTest, TagsNameTheCallerWithoutItsFolders) {
  EXPECT_EQ(BattleDebugFormatHelper::BattleFormatWithCallerInfo("hot", "Run", "a/b/Skill.cpp", 12, true),
            "[Skill.cpp] [Run()] [L 12] hot");
  EXPECT_EQ(BattleDebugFormatHelper::BattleFormatWithCallerInfo("hot", "Run", "Skill.cpp", {}, false),
            "hot [Skill.cpp] [Run()] [L ]");
}
