// 5,000 badges in the whole game, each of which takes 4 microseconds to count. No frame may spend more than 6 ms on
// them. The measurement includes the other work of the home screen.
#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>

#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Clock = std::chrono::steady_clock;
int32_t Counted = 0;
// 0 while other benchmarks run, because all games of this program build the same tree of badges.
int32_t BadgeCount = 0;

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
    for (int i = 0; i < BadgeCount; ++i) AddChild(Engine::MakeOwned<SlowBadge>("badge_" + std::to_string(i)));
  }
};
const NotificationBadgeManager::Entry<ManyBadges, HomeScreenNotificationBadgeNode> _badges(1);

// Returns the processor time of this thread, which other processes on the machine don't affect.
double Milliseconds(auto&& action) {
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  };
  const double start = now();
  action();
  return now() - start;
}

void BadgesInFrames(benchmark::State& state) {
  BadgeCount = 5'000;
  Samples::SampleServer server;
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  auto& badges = NotificationBadgeManager::Instance();
  double longest = Milliseconds([&] { badges.Initialize(); });
  for (auto _ : state) {
    Counted = 0;
    badges.SetDirty();
    while (Counted < BadgeCount) longest = std::max(longest, Milliseconds([&] { game.App->Frame(); }));
  }
  state.counters["longest_frame_ms"] = longest;
  game.App.reset();
  BadgeCount = 0;
}
BENCHMARK(BadgesInFrames)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace Quib
