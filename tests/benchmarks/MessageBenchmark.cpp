// A message to ten listeners, compared with Boost's signals with ten slots. Goal: at most a third of the time.

#include <benchmark/benchmark.h>

#include <boost/signals2.hpp>

#include "framework/Messaging/MessageRouter.h"

namespace {

constexpr int _listeners = 10;

struct Damage {
  int32_t Amount = 0;
  std::string Source;
};
struct StatusBar : Engine::Object {
  [[gnu::noinline]] void HandleDamage(const Damage& message) { Sum += message.Amount; }
  int64_t Sum = 0;
};

void MessageToTenListeners(benchmark::State& state) {
  std::array<StatusBar, _listeners> bars;
  for (StatusBar& bar : bars) {
    Morvent::MessageRouter::AddListener<Damage>(Engine::Bind<&StatusBar::HandleDamage>(&bar));
  }
  const Damage message{3, "cannon"};
  for (auto _ : state) Morvent::MessageRouter::RaiseMessage(message);
  if (bars.back().Sum != 3 * state.iterations()) state.SkipWithError("A listener missed a message.");
}
BENCHMARK(MessageToTenListeners);

void MessageToTenBoostSlots(benchmark::State& state) {
  std::array<StatusBar, _listeners> bars;
  boost::signals2::signal<void(const Damage&)> signal;
  for (StatusBar& bar : bars) signal.connect([&bar](const Damage& message) { bar.HandleDamage(message); });
  const Damage message{3, "cannon"};
  for (auto _ : state) signal(message);
  if (bars.back().Sum != 3 * state.iterations()) state.SkipWithError("A slot missed a signal.");
}
BENCHMARK(MessageToTenBoostSlots);

}  // namespace
