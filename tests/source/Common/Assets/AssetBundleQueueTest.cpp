#include <gtest/gtest.h>

#include <random>
#include <set>

#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "tests/support/ContentDevice.h"

namespace Quib {
namespace {

using Statuses = BundleEntry::Statuses;

// The server's current bundles, by name.
std::map<std::string, std::string> _served;
BundleEntryRef Entry(const std::string& name, Statuses status) {
  const std::string& bundle = _served[name];
  auto entry = std::make_shared<BundleEntry>(name, Engine::Crc32({bundle.begin(), bundle.end()}), 1, "");
  entry->Status = status;
  entry->Size = 10;
  return entry;
}

struct AssetBundleQueueTest : testing::Test {
  Engine::Application App;
  std::vector<std::string> Requested;

  AssetBundleQueueTest() {
    _served.clear();
    Morvent::AddFramework();
    App.Start();
    QuibStaticContentManager::Instance().GetManager<OnlineBundleContentManager>()->GetConfig(Versions("1"));
    Engine::WebRequest::SetServer([this](const Engine::WebRequest& request) {
      std::string name = request.Url.substr(request.Url.rfind('/') + 1);
      Requested.push_back(name);
      const std::string& bundle = _served[name];
      return Engine::WebReply{.Body = {bundle.begin(), bundle.end()}};
    });
    EXPECT_TRUE(App.FramesUntil([] { return AssetBundleManager::Instance().IsInitialized(); }));
  }
};

TEST_F(AssetBundleQueueTest, ABundlesStatusDeterminesItsQueue) {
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
  // A bundle that was requested again comes before those that nobody has requested.
  manager.RetryDownload(optional, false);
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

TEST_F(AssetBundleQueueTest, FailingDownloadsMoveToTheEndOfTheQueue) {
  auto& manager = AssetBundleQueueManager::Instance();
  int32_t failures = 0;
  manager.OnDownloadFailed.Add([&](const BundleEntryRef&, const std::string&, bool) { ++failures; });
  int32_t ends = 0;
  manager.OnBlockingContentDone.Add([&] { ++ends; });
  auto bad = Entry("bad", Statuses::MandatoryContent);
  _served["bad"] = "other bytes";
  double start = Engine::Time::Now();
  manager.QueueDownload(bad, true, false);
  manager.QueueDownload(Entry("good", Statuses::MandatoryContent), false, false);
  EXPECT_TRUE(App.FramesUntil([&] { return failures == 5; }, 1000, 0.1f));
  EXPECT_TRUE(manager.CanStartNextDownload() && bad->ContainsBlocker);
  EXPECT_GE(Engine::Time::Now() - start, 22);  // the pauses after failures: 1 + 1 + 10 + 10
  // The bundle may never arrive, so no battle waits for it.
  EXPECT_FALSE(AssetBundleManager::Instance().ContainsBlocker());
  EXPECT_GE(ends, 1);
  std::string log;
  for (const auto& line : Engine::Log::Lines()) log += line.Text + "\n";
  EXPECT_NE(log.find("/bad isn't as listed."), std::string::npos) << log;
}

TEST_F(AssetBundleQueueTest, ManyMissingBundlesDelayOthersOnlyForSeconds) {
  auto& manager = AssetBundleQueueManager::Instance();
  for (int32_t i = 0; i < 20; ++i) {
    const std::string name = "bad" + std::to_string(i);
    const auto bad = Entry(name, Statuses::MandatoryContent);
    _served[name] = "other bytes";
    manager.QueueDownload(bad, true, false);
  }
  for (size_t count = 0; count < 50; count = Requested.size()) {
    ASSERT_TRUE(App.FramesUntil([&] { return Requested.size() > count; }, 90, 0.1f)) << count;
  }
}

TEST_F(AssetBundleQueueTest, EachBundleIsDownloadedOnceInItsNewestVersion) {
  auto& manager = AssetBundleQueueManager::Instance();
  std::vector<BundleEntryRef> complete;
  manager.OnDownloadComplete.Add([&](const BundleEntryRef& entry) { complete.push_back(entry); });
  int32_t ends = 0;
  manager.OnOptionalContentDone.Add([&] { ++ends; });
  _served["one"] = "1";
  auto old = Entry("one", Statuses::OptionalContent);
  manager.QueueDownload(old, false, false);
  App.Frame();
  ASSERT_EQ(manager.ActiveRequestsCount(), 1);
  manager.QueueDownload(old, true, false);
  EXPECT_FALSE(manager.HasEnqueuedBundle());
  EXPECT_TRUE(AssetBundleManager::Instance().ContainsBlocker());

  _served["one"] = "2";
  auto next = Entry("one", Statuses::OptionalContent);
  manager.QueueDownload(next, false, false);
  EXPECT_TRUE(App.FramesUntil([&] { return !complete.empty(); }));
  App.Frames(5);
  EXPECT_EQ(complete, std::vector{next});
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(Requested.size(), 2u);
}

TEST_F(AssetBundleQueueTest, AfterAResetPendingDownloadsAreNotReported) {
  auto& manager = AssetBundleQueueManager::Instance();
  std::string ended;
  manager.OnDownloadComplete.Add([&](const BundleEntryRef& entry) { ended += entry->LocalPath; });
  manager.OnDownloadFailed.Add([&](const BundleEntryRef& entry, auto&, bool) { ended += entry->LocalPath; });
  manager.OnInitialContentDone.Add([&] { ended += "!"; });
  manager.QueueDownload(Entry("a", Statuses::InitialContent), false, false);
  manager.QueueDownload(Entry("b", Statuses::InitialContent), false, false);
  _served["b"] = "other bytes";
  EXPECT_TRUE(App.FramesUntil([&] { return manager.ActiveRequestsCount() == 2; }));
  manager.Reset();
  EXPECT_FALSE(AssetBundleManager::Instance().ContainsInitialContent());
  EXPECT_TRUE(App.FramesUntil([&] { return ended.size() == 2; }));
  App.Frames(20, 1);
  EXPECT_EQ(ended.size(), 2u) << ended;
  EXPECT_EQ(Requested.size(), 2u);
}

TEST_F(AssetBundleQueueTest, AResetOfTheGameStopsNoDownload) {
  auto& manager = AssetBundleQueueManager::Instance();
  std::string complete;
  int32_t failures = 0;
  manager.OnDownloadComplete.Add([&](const BundleEntryRef& entry) { complete += entry->LocalPath; });
  manager.OnDownloadFailed.Add([&](const BundleEntryRef&, const std::string&, bool) { ++failures; });
  _served["a"] = "whole";
  manager.QueueDownload(Entry("a", Statuses::InitialContent), false, false);
  _served["a"] = "damaged";
  // Resets at any time: during requests, checks, and the pauses after a failure.
  const auto resetsUntil = [&](const std::function<bool()>& isDone) {
    return App.FramesUntil([&] { return Morvent::EventProxy::StopAllCoroutines(), isDone(); }, 1000, 0.1f);
  };
  EXPECT_TRUE(resetsUntil([&] { return failures == 4; }));
  _served["a"] = "whole";
  EXPECT_TRUE(resetsUntil([&] { return complete == "a"; }));
}

// Whatever the server, the network and the game do: every available bundle arrives, and nobody waits for the others.
TEST_F(AssetBundleQueueTest, FailedBundlesDoNotBlockOthers) {
  auto& manager = AssetBundleQueueManager::Instance();
  std::mt19937 random(11);
  const auto upTo = [&](uint32_t maximum) { return int32_t(random() % (maximum + 1)); };
  std::set<std::string> wanted, here;
  manager.OnDownloadComplete.Add([&](const BundleEntryRef& entry) { here.insert(entry->LocalPath); });
  int32_t ends = 0;
  manager.OnInitialContentDone.Add([&] { ++ends; });
  const auto isDamaged = [](const std::string& name) { return name.ends_with('x'); };
  for (int32_t round = 0; round < (std::getenv("LONG_RUNS") ? 500 : 5); ++round) {
    std::vector<BundleEntryRef> entries;
    for (int32_t i = 0; i < 25; ++i) {
      const std::string name = std::to_string(round) + "-" + std::to_string(i) + (upTo(4) == 0 ? "x" : "");
      _served[name] = "bundle " + name;
      entries.push_back(Entry(name, Statuses(1 + upTo(2))));
    }
    wanted.clear();
    for (int32_t step = 0; step < 60; ++step) {
      const BundleEntryRef& entry = entries[size_t(upTo(24))];
      std::string& served = _served[entry->LocalPath];
      switch (upTo(9)) {
        case 0:
          served = "damaged";  // for now
          break;
        case 1:
          if (upTo(10) > 0) break;
          manager.Reset();
          wanted.clear();
          break;
        case 2:
          upTo(1) == 0 ? manager.PauseDownloads() : manager.ResumeDownloads();
          break;
        case 3:
          Engine::Device().Reachability = upTo(1) == 0 ? Engine::Reachability::None : Engine::Reachability::Carrier;
          break;
        default:
          if (here.contains(entry->LocalPath)) break;
          manager.QueueDownload(entry, upTo(1) == 0, upTo(1) == 0);
          wanted.insert(entry->LocalPath);
      }
      App.Frames(upTo(3), 0.1f);
    }
    for (const auto& entry : entries) {
      _served[entry->LocalPath] = isDamaged(entry->LocalPath) ? "damaged" : "bundle " + entry->LocalPath;
    }
    manager.ResumeDownloads();
    Engine::Device().Reachability = Engine::Reachability::Carrier;
    const auto isHere = [&](const std::string& name) { return here.contains(name) || isDamaged(name); };
    const double start = Engine::Time::Now();
    EXPECT_TRUE(App.FramesUntil([&] { return std::ranges::all_of(wanted, isHere); }, 3000, 0.1f)) << "round " << round;
    auto& bundles = AssetBundleManager::Instance();
    const auto isFree = [&] { return !bundles.ContainsBlocker() && !bundles.ContainsInitialContent(); };
    EXPECT_TRUE(App.FramesUntil(isFree, 3000, 0.1f)) << "round " << round;
    EXPECT_LT(Engine::Time::Now() - start, 60) << "round " << round;
    if (HasFailure()) return;
    if (upTo(1) == 0) manager.Reset();
  }
  EXPECT_GT(ends, 0);
}

TEST_F(AssetBundleQueueTest, NothingStartsWhilePausedOrOffline) {
  auto& manager = AssetBundleQueueManager::Instance();
  manager.QueueDownload(Entry("one", Statuses::MandatoryContent), false, false);
  manager.PauseDownloads();
  App.Frames(3);
  manager.ResumeDownloads();
  Engine::Device().Reachability = Engine::Reachability::None;
  App.Frames(3);
  EXPECT_TRUE(Requested.empty());
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(App.FramesUntil([&] { return !Requested.empty(); }));
}

TEST(FibonacciBackoff, DelaysGrowLikeFibonacciNumbersUpToTheMaximum) {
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
