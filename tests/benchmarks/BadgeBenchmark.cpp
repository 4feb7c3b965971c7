// 5,000 badges whose counts take 4 microseconds each. No frame may spend more than 6 ms on them.
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Clock = std::chrono::steady_clock;
int32_t Counted = 0;

struct SlowBadge : NotificationBadgeNode {
  using NotificationBadgeNode::NotificationBadgeNode;
  void UpdateNode(const InventoryItemsMessage&) override {
    const auto end = Clock::now() + std::chrono::microseconds(4);
    while (Clock::now() < end) {}
    ++Counted;
  }
};
struct ManyBadges : NotificationBadgeNode {
  ManyBadges() {
    for (int i = 0; i < 5'000; ++i) AddChild(Engine::MakeOwned<SlowBadge>("badge_" + std::to_string(i)));
  }
};
const NotificationBadgeManager::Entry<ManyBadges, HomeScreenNotificationBadgeNode> _badges(1);

double Milliseconds(auto&& action) {
  const auto start = Clock::now();
  action();
  return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

void BadgesInFrames(benchmark::State& state) {
  TestFolder folder;
  folder.Write("project.asset", R"({ "type": "Project", "FirstScene": "first" })");
  folder.Write("first.scene", R"({ "type": "Scene", "objects": [] })");
  Morvent::AddFramework();
  Engine::Application app({.Assets = folder.Path, .FirstScene = "first"});
  app.Start();
  app.Frames(3);
  auto& badges = NotificationBadgeManager::Instance();
  double longest = Milliseconds([&] { badges.Initialize(); });
  for (auto _ : state) {
    Counted = 0;
    badges.SetDirty();
    while (Counted < 5'000) longest = std::max(longest, Milliseconds([&] { app.Frame(); }));
  }
  state.counters["longest_frame_ms"] = longest;
}
BENCHMARK(BadgesInFrames)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace Quib
