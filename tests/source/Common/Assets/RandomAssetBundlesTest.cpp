// Bundles that depend on each other, requested and released in any order.
#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <set>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "tests/support/BundleDevice.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Engine::TextAsset;

struct RandomAssetBundlesTest : testing::Test, BundleDevice {};

// Assets are requested and released in any order. Each stays loaded as long as it is used, and in the end no bundle is
// open.
TEST_F(RandomAssetBundlesTest, BundlesStayOpenWhileTheyAreUsed) {
  std::mt19937 random(7);
  constexpr int32_t count = 12;
  const auto pick = [&](int32_t below) { return int32_t(random() % uint32_t(below)); };
  const auto path = [](int32_t bundle) { return "Assets/data/b" + std::to_string(bundle) + ".txt"; };
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    std::string needs;
    for (int32_t more = pick(4); more > 0; --more) {  // two bundles may need each other
      needs +=
          (needs.empty() ? "\"data/b" : ", \"data/b") + std::to_string((bundle + 1 + pick(count - 1)) % count) + '"';
    }
    Add("data/b" + std::to_string(bundle), needs);
  }
  Start();
  struct Hold {
    int32_t Bundle;
    AssetHandleRef Handle;
    std::shared_ptr<int32_t> Responses = std::make_shared<int32_t>(0);
  };
  std::vector<Hold> holds;
  const auto check = [&] {
    for (const Hold& hold : holds) {
      ASSERT_LE(*hold.Responses, 1);
      const auto text = hold.Handle->Asset().As<TextAsset>();
      ASSERT_EQ(text ? text->Text() : "none",
                *hold.Responses == 1 ? "text of data/b" + std::to_string(hold.Bundle) : "none");
    }
  };
  for (int32_t step = 0; step < (std::getenv("LONG_RUNS") ? 50'000 : 1500); ++step) {
    if (pick(2) == 0) {
      Hold hold{pick(count), {}};
      const auto note = [count = hold.Responses](const AssetHandleRef&) { ++*count; };
      hold.Handle =
          pick(2) == 0 ? Loader().LoadAsset(path(hold.Bundle), note) : Loader().LoadAssetAsync(path(hold.Bundle), note);
      holds.push_back(hold);
    } else if (!holds.empty()) {
      const auto gone = holds.begin() + pick(int32_t(holds.size()));
      gone->Handle->Unload();
      holds.erase(gone);
    }
    if (pick(3) == 0) App.Frame(pick(20) == 0 ? 3 : 0.02f);
    check();
    if (HasFatalFailure()) FAIL() << "in step " << step;
  }
  ASSERT_TRUE(App.FramesUntil(
      [&] { return std::ranges::all_of(holds, [](const Hold& hold) { return *hold.Responses == 1; }); }));
  check();
  for (const Hold& hold : holds) hold.Handle->Unload();
  App.Frame(3);
  App.Frames(3);
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    EXPECT_FALSE(Engine::AssetSearch::Find(path(bundle), Engine::WantedAsset::Of<TextAsset>())) << bundle;
  }
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

// Bundles that depend on each other are intact, late, permanently damaged or forbidden, and the game is reset now and
// then. Each callback is called once, or never after a reset, and gets everything that is available.
static void PlayWithFailuresAndResets(int32_t seed) {
  std::mt19937 random{uint32_t(seed)};
  const auto pick = [&](int32_t below) { return int32_t(random() % uint32_t(below)); };
  constexpr int32_t count = 8;
  enum class Fate { Whole, Late, Damaged, Forbidden };
  struct Known {
    Fate Comes;
    BundleEntryRef Entry;
    Engine::Bytes File;
    std::set<int32_t> Needs;  // the bundles that it depends on; completed below by those that they depend on
  };
  BundleDevice device;
  const bool mayNeedEachOther = pick(2) == 0;
  std::vector<Known> bundles;
  std::map<std::string, int32_t> places;
  const auto nameOf = [](int32_t bundle) { return "data/b" + std::to_string(bundle); };
  for (int32_t bundle = 0; bundle < count; ++bundle) {
    Known known{Fate(pick(3) == 0 ? pick(4) : pick(2)), {}, {}, {bundle}};
    std::string needs;
    for (int32_t more = pick(3); more > 0; --more) {
      const int32_t other = mayNeedEachOther ? pick(count) : bundle + 1 + pick(count);
      if (other >= count || !known.Needs.insert(other).second) continue;
      needs += (needs.empty() ? "\"" : ", \"") + nameOf(other) + '"';
    }
    known.Entry = device.Add(nameOf(bundle), needs);
    known.File = Engine::Files::ReadBytes(BundleDevice::AssetBundlePath(nameOf(bundle)));
    if (known.Comes != Fate::Whole) device.Files().RemoveBundlePathForReDownloadFile(nameOf(bundle));
    if (known.Comes == Fate::Forbidden) known.Entry->Status = BundleEntry::Statuses::DoNotDownload;
    places[nameOf(bundle)] = bundle;
    bundles.push_back(known);
  }
  for (int32_t round = 0; round < count; ++round) {
    for (Known& known : bundles) {
      for (int32_t need : std::set(known.Needs)) known.Needs.merge(std::set(bundles[size_t(need)].Needs));
    }
  }
  device.Start();
  std::vector<int32_t> wanted;
  AssetBundleQueueManager::Instance().OnBundleQueued.Add([&](const BundleEntryRef& entry) {
    if (places.contains(entry->LocalPath)) wanted.push_back(places[entry->LocalPath]);
  });
  const auto serve = [&] {
    for (int32_t bundle : std::exchange(wanted, {})) {
      const Known& known = bundles[size_t(bundle)];
      const std::string path = BundleDevice::AssetBundlePath(nameOf(bundle));
      known.Comes == Fate::Damaged ? Engine::Files::Write(path, "no bundle") : Engine::Files::Write(path, known.File);
      device.Files().AddFile(known.Entry, true);
    }
  };

  struct Request {
    int32_t Bundle;
    AssetHandleRef Handle;
    int32_t Responses = 0;
    bool IsOver = false;  // a reset has ended the request
  };
  std::vector<std::shared_ptr<Request>> requests;
  const auto reset = [&] {
    AssetBundleLoadFacade::ResetAssetLoader();
    for (const auto& request : requests) request->IsOver = true;
    device.Loader().Initialize();
  };
  const auto check = [&](bool isEnd) {
    for (const auto& request : requests) {
      ASSERT_LE(request->Responses, 1);
      const auto text = request->Handle->Asset().As<TextAsset>();
      if (request->IsOver) continue;
      if (isEnd) ASSERT_EQ(request->Responses, 1) << nameOf(request->Bundle);
      if (request->Responses == 0) continue;
      const auto isLost = [&](int32_t bundle) { return bundles[size_t(bundle)].Comes > Fate::Late; };
      const std::set<int32_t>& needs = bundles[size_t(request->Bundle)].Needs;
      const bool isWhole = std::ranges::none_of(needs, isLost);
      // If two bundles depend on each other, the one requested last opens without the other.
      if (!isWhole && !isLost(request->Bundle) && mayNeedEachOther) continue;
      ASSERT_EQ(text ? text->Text() : "none", isWhole ? "text of " + nameOf(request->Bundle) : "none");
    }
  };
  for (int32_t step = 0; step < 150; ++step) {
    if (pick(2) == 0) {
      auto request = std::make_shared<Request>(pick(count));
      const int32_t then = pick(40);
      const auto handle = [&, request = request.get(), then](const AssetHandleRef&) {
        ++request->Responses;
        if (then == 0) reset();
      };
      const std::string path = "Assets/" + nameOf(request->Bundle) + ".txt";
      requests.push_back(request);
      request->Handle =
          pick(2) == 0 ? device.Loader().LoadAsset(path, handle) : device.Loader().LoadAssetAsync(path, handle);
    }
    if (pick(3) == 0) serve();
    if (pick(40) == 0) reset();
    if (pick(2) == 0) device.App.Frame();
    check(false);
    if (testing::Test::HasFatalFailure()) return;
  }
  device.App.FramesUntil([&] {
    serve();
    return std::ranges::all_of(requests,
                               [](const auto& request) { return request->IsOver || request->Responses == 1; });
  });
  check(true);
}

TEST(RandomAssetBundleFailuresTest, EachCallbackIsCalledOnceUnlessTheLoaderIsReset) {
  ForEachLife(20, 2000, &PlayWithFailuresAndResets);
}

}  // namespace
}  // namespace Quib
