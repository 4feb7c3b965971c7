#include <gtest/gtest.h>

#include <thread>

#include "framework/Pools/PooledList.h"
#include "framework/Pools/PooledSet.h"
#include "framework/Pools/Unused/ArrayPool.h"
#include "framework/Pools/Unused/PooledDictionary.h"

using namespace Morvent;

TEST(PooledList, AReturnedListIsReusedEmptyWithItsStorage) {
  const int* storage = nullptr;
  {
    auto list = PooledList<int>::Get();
    list.resize(100);
    storage = list.data();
  }
  auto list = PooledList<int>::Get({1, 2});
  EXPECT_EQ(list.data(), storage);
  EXPECT_EQ(list, (std::vector<int>{1, 2}));
  EXPECT_GE(list.capacity(), 100);
  EXPECT_TRUE(PooledList<int>::Get().empty());
}

TEST(PooledList, TwoUsersNeverShareAPooledList) {
  auto first = PooledList<int>::Get({1});
  first.Dispose();
  first.Dispose();
  auto second = PooledList<int>::Get({2});
  auto third = PooledList<int>::Get({3});
  first.push_back(4);  // a careless user may still write to a list that was returned
  EXPECT_EQ(second, std::vector<int>{2});
  EXPECT_EQ(third, std::vector<int>{3});

  auto moved = std::move(second);
  second = std::move(third);
  EXPECT_EQ(moved, std::vector<int>{2});
  EXPECT_EQ(second, std::vector<int>{3});
}

TEST(PooledList, PooledCollectionsWorkOnManyThreads) {
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([i] {
      for (int round = 0; round < 2000; ++round) {
        auto list = PooledList<int>::Get();
        auto set = PooledSet<int>::Get();
        for (int k = 0; k < 5; ++k) list.push_back(i), set.insert(i);
        ASSERT_EQ(std::vector<int>(list), std::vector<int>(5, i));
        ASSERT_EQ(set.size(), 1);
      }
    });
  }
  for (auto& thread : threads) thread.join();
}

TEST(PooledDictionary, ACollectionCreatedElsewhereIsReusedToo) {
  PooledDictionary<int, int> made;
  for (int i = 0; i < 1000; ++i) made[i] = i;
  size_t buckets = made.bucket_count();
  made.Free();
  auto dictionary = PooledDictionary<int, int>::Get();
  EXPECT_TRUE(dictionary.empty());
  EXPECT_EQ(dictionary.bucket_count(), buckets);
}

TEST(ArrayPool, PooledArraysOfTheSameLengthAreReusedWithTheirContent) {
  auto array = ArrayPool<int>::Get(4);
  EXPECT_EQ(array, std::vector<int>(4));
  array[2] = 7;
  ArrayPool<int>::Free(std::move(array));
  ArrayPool<int>::Free({});
  EXPECT_EQ(ArrayPool<int>::Get(5), std::vector<int>(5));
  EXPECT_EQ(ArrayPool<int>::Get(4), (std::vector<int>{0, 0, 7, 0}));
  EXPECT_EQ(ArrayPool<int>::Get(4), std::vector<int>(4));
}
