#include "source/Features/Rewards/PiecesCounter.h"

namespace Quib {

Engine::Routine PiecesCounter::Run(int32_t from, int32_t to, Engine::Callback<void(int32_t pieces)> show) {
  for (float elapsed = 0; elapsed < Duration; elapsed += Engine::Time::Delta()) {
    const float part = elapsed / Duration, eased = part * part * (3 - 2 * part);
    show(from + int32_t(eased * float(to - from)));
    co_await Engine::NextFrame();
  }
  show(to);
}

}  // namespace Quib
