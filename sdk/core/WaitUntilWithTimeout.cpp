#include "sdk/core/WaitUntilWithTimeout.h"

namespace Kestrix {

Engine::Routine WaitUntilWithTimeout(std::function<bool()> predicate, float maxSeconds, std::string failure) {
  const double deadline = Engine::Time::Now() + maxSeconds;
  while (true) {
    double now = Engine::Time::Now();
    if (now > deadline && !failure.empty()) throw Engine::Error("Expectation failed: " + failure);
    if (predicate() || now >= deadline) co_return;
    co_await Engine::NextFrame();
  }
}

}  // namespace Kestrix
