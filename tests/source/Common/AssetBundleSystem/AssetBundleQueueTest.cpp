#include <gtest/gtest.h>

#include "source/Common/AssetBundleSystem/AssetBundleQueueManager.h"

#include "engine/Application.h"
#include "framework/Framework.h"

namespace Quib {
namespace {

using Statuses = BundleEntry::Statuses;

BundleEntryRef Entry(const std::string& name, Statuses status) {
  auto entry = std::make_shared<BundleEntry>(name, 1, 1, "");
  entry->Status = status;
  entry->Size = 10;
  return entry;
}

struct AssetBundleQueueTest : testing::Test {
  Engine::Application App;
  AssetBundleQueueTest() {
    Morvent::AddFramework();
    App.Start();
  }
};

TEST_F(AssetBundleQueueTest, EveryBundleWaitsWhereItsStatusPutsIt) {
  auto& manager = AssetBundleQueueManager::Instance();
  std::string queued;
  manager.OnBundleQueued.Add([&](const BundleEntryRef& entry) { queued += entry->LocalPath; });
  auto optional = Entry("o", Statuses::OptionalContent);
  manager.QueueDownload(nullptr, false, false);
  manager.QueueDownload(Entry("x", Statuses::DoNotDownload), true, true);
  manager.QueueDownload(Entry("i", Statuses::InitialContent), true, false);
  manager.QueueDownload(Entry("m", Statuses::MandatoryContent), false, false);
  manager.QueueDownload(optional, false, false);
  auto counts = [&] {
    return std::vector<int32_t>{manager.InitialContent.Count(), manager.BlockingContent.Count(),
                                manager.OptionalContent.Count(), manager.BackgroundContent.Count()};
  };
  EXPECT_EQ(counts(), (std::vector<int32_t>{1, 0, 1, 1}));
  manager.RetryDownload(optional, false);  // asked for again: before all that nobody has asked for
  EXPECT_EQ(counts(), (std::vector<int32_t>{1, 0, 0, 2}));
  EXPECT_EQ(manager.BackgroundContent.GetNextBundleEntry(), optional);
  manager.QueueDownload(Entry("m", Statuses::MandatoryContent), true, false);
  EXPECT_EQ(counts(), (std::vector<int32_t>{1, 1, 0, 0}));
  manager.QueueDownload(Entry("m", Statuses::DoNotDownload), true, false);
  EXPECT_EQ(counts(), (std::vector<int32_t>{1, 0, 0, 0}));
  EXPECT_EQ(queued, "imoom");
  EXPECT_EQ(manager.BackgroundContent.TotalDownloadSize, 20);
  EXPECT_EQ(manager.BackgroundContent.CurrentDownloadedSize, 10);
  manager.PauseDownloads();
  manager.Reset();
  EXPECT_FALSE(manager.IsPaused() || manager.HasEnqueuedBundle());
}

TEST(FibonacciBackoff, WaitsLongerEachTime) {
  FibonacciBackoff backoff;
  auto waits = [&] {
    std::vector<float> times;
    for (backoff.Reset(); backoff.AttemptCount() < 7; backoff.IncrementWaitingTime()) {
      times.push_back(backoff.CurrentWaitingTime());
    }
    return times;
  };
  EXPECT_EQ(waits(), (std::vector<float>{1, 1, 2, 3, 5, 8, 13}));
  backoff.SetMaximumWaitingTime(5);
  EXPECT_EQ(waits(), (std::vector<float>{1, 1, 2, 3, 5, 5, 5}));
}

}  // namespace
}  // namespace Quib
