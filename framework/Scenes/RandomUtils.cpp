/*
 * Draws random positions and picks indices, evenly or by weight. The two pickers return no index
 * when nothing can be chosen, and their callers turn that into a default.
 */
#include "framework/Scenes/RandomUtils.h"

namespace Morvent {

Engine::Vector3 RandomUtils::RandomInsideBounds(const Bounds& bounds) {
  float x = Engine::Random::Range(-1.0f, 1.0f);
  float y = Engine::Random::Range(-1.0f, 1.0f);
  float z = Engine::Random::Range(-1.0f, 1.0f);
  return bounds.Center + Engine::Vector3{x * bounds.Extents.X, y * bounds.Extents.Y, z * bounds.Extents.Z};
}

// Checks each element only once: the chance of an unusable one goes to the next usable one.
std::optional<size_t> RandomUtils::RandomFitting(size_t count, const Usable& fits) {
  if (count == 0) return std::nullopt;
  std::optional<size_t> last;
  float draw = float(Engine::Random::Unit());
  const float step = 1 / float(count);
  float threshold = step;
  for (size_t i = 0; i < count; ++i) {
    if (!fits(i)) {
      // With four elements, element 1 unusable and a draw of 0.4, element 0 ends at 0.25. Element
      // 1 lowers the draw to 0.15, so element 2 is taken.
      draw -= step;
      continue;
    }
    last = i;
    if (draw <= threshold) break;
    threshold += step;
  }
  return last;
}

// Both passes call isUsable, so its answers must not change in between.
std::optional<size_t> RandomUtils::RandomWeighted(const std::vector<float>& weights, size_t count,
                                                  const Usable& isUsable) {
  float sum = 0;
  for (size_t i = 0; i < count; ++i) {
    if (isUsable(i)) sum += weights[i];
  }
  float rest = sum * float(Engine::Random::Unit());
  for (size_t i = 0; i < count; ++i) {
    if (!isUsable(i)) continue;
    // For weights 1 and 3 and a random number of 0.5, rest is 2, then 1, which picks index 1. The
    // strict comparison keeps zero weights from being chosen.
    if (rest < weights[i]) return i;
    rest -= weights[i];
  }
  return std::nullopt;
}

int32_t RandomUtils::GetRandomIndexFromWeights(const std::vector<float>& weights) {
  return int32_t(RandomWeighted(weights, weights.size(), [](size_t) { return true; }).value_or(0));
}

}  // namespace Morvent
