#include "source/Common/Animation/ProgressBarUtils.h"

namespace Quib {

Engine::Routine ProgressBarUtils::DoAnimatedProgress(PropertyBinding<float>& binding, float initialProgress,
                                                     float finalProgress, float duration) {
  binding = initialProgress;
  while (Engine::Time::Delta() <= 0) co_await Engine::NextFrame();  // steps of no length would never end
  const float step = Engine::Time::Delta() / duration;
  co_await Engine::NextFrame();
  for (float t = step; t < 1; t += step) {
    binding = std::lerp(initialProgress, finalProgress, t);
    co_await Engine::NextFrame();
  }
  binding = finalProgress;
}

}  // namespace Quib
