#include <gtest/gtest.h>

#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/Common/BattleLoggerMessageRouter.h"
#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Common/Xorshift32Random.h"

using Quib::Battle::BattleArena;
using Quib::Battle::BattleDebugFormatHelper;
using Quib::Battle::BattleLoggerMessageRouter;
using Quib::Battle::BattlePooledList;
using Quib::Battle::EndlessBattleException;
using Quib::Battle::Xorshift32Random;

// For some numbers at the top of their range, the generator returns the excluded upper bound.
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

TEST(BattlePooledListTest, AListKeepsItsItemsInAnyStorage) {
  for (int32_t count : {3, 16, 100}) {  // within the list, just so, and outside
    BattlePooledList<int32_t> list;
    std::vector<int32_t> expected;
    for (int32_t i = 0; i < count; ++i) {
      list.push_back(i);
      expected.push_back(i);
    }
    const std::vector<int32_t> more{7, 8};
    list.insert(list.begin() + 1, more.begin(), more.end());
    expected.insert(expected.begin() + 1, more.begin(), more.end());
    BattlePooledList<int32_t> moved = std::move(list);
    EXPECT_TRUE(list.empty());
    moved.erase(moved.begin());
    expected.erase(expected.begin());
    moved.RemoveIf([](int32_t item) { return item % 2 == 0; });
    std::erase_if(expected, [](int32_t item) { return item % 2 == 0; });
    list = std::move(moved);
    EXPECT_EQ(std::vector<int32_t>(list), expected);
    list.Dispose();
    EXPECT_TRUE(list.empty());
    EXPECT_THROW(list.at(0), std::out_of_range);
  }
}

TEST(BattleLoggerMessageRouterTest, MessagesAreFormattedAndFallBackToTheConsole) {
  BattleLoggerMessageRouter router;
  testing::internal::CaptureStdout();
  testing::internal::CaptureStderr();
  router.RaiseLogMessage("to nobody");
  router.RaiseLogErrorMessage("lost {0}", "x");
  EXPECT_NE(testing::internal::GetCapturedStdout().find("Info: 'to nobody'"), std::string::npos);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("Error: 'lost x'"), std::string::npos);

  std::vector<std::string> received;
  BattleLoggerMessageRouter::Listener listener = [&received](const std::string& text) { received.push_back(text); };
  router.AddLogInfoListener(listener);
  router.AddLogInfoListener(listener);
  router.RemoveLogInfoListener(listener);
  router.RaiseLogMessage("{0} of {1}", "one", 2);
  router.RaiseLogMessage("a {brace} stays", "x");
  router.RaiseLogMessage("{0}");
  EXPECT_EQ(received, (std::vector<std::string>{"one of 2", "a {brace} stays", "{0}"}));
}

TEST(BattleDebugFormatHelperTest, TagsContainTheCallersFileWithoutFolders) {
  EXPECT_EQ(BattleDebugFormatHelper::BattleFormatWithCallerInfo("hot", "Run", "a/b/Skill.cpp", 12, true),
            "[Skill.cpp] [Run()] [L 12] hot");
  EXPECT_EQ(BattleDebugFormatHelper::BattleFormatWithCallerInfo("hot", "Run", "Skill.cpp", {}, false),
            "hot [Skill.cpp] [Run()] [L ]");
}

TEST(BattleArenaTest, ABattleAfterItsTimeLimitStaysStopped) {
  BattleArena arena;
  arena.Deadline = std::chrono::steady_clock::time_point::min();
  auto playOn = [&] {
    for (int32_t i = 0; i < 1000; ++i) arena.CountStep();
  };
  EXPECT_THROW(playOn(), EndlessBattleException);
  EXPECT_THROW(arena.CountStep(), EndlessBattleException);
}
