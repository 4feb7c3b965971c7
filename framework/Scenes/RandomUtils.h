#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace Morvent {

// An axis-aligned box, given by its centre and its half size.
struct Bounds {
  Engine::Vector3 Center, Extents;
};

// Random positions and elements. Each choice uses one number of the engine's generator. T() is returned if nothing can
// be chosen.
struct RandomUtils {
  template <class T>
  using Condition = std::function<bool(const std::type_identity_t<T>& item)>;

  static Engine::Vector3 RandomInsideBounds(const Bounds& bounds);

  template <class List, class T = typename List::value_type>
  static T GetRandomItem(const List& list) {
    return list.empty() ? T() : T(list[size_t(Engine::Random::Range(0, int32_t(list.size())))]);
  }
  // Starts at a random index and returns the first usable element from there; if none follows, the last usable one
  // before.
  template <class List, class T = typename List::value_type>
  static T GetRandomItem(const List& list, const Condition<T>& condition) {
    return ItemAt(list, RandomFitting(list.size(), [&](size_t i) { return condition(list[i]); }));
  }

  static int32_t GetRandomIndexFromWeights(const std::vector<float>& weights);  // 0 when none can be chosen
  // An element can be chosen if it has a weight, its flag is true (if there are flags), and it meets the condition (if
  // any).
  template <class List, class T = typename List::value_type>
  static T GetRandomItemFromWeightedList(const List& list, const std::vector<float>& weights,
                                         const std::vector<bool>& itemIsActive = {},
                                         const Condition<T>& condition = {}) {
    return ItemAt(list, RandomWeighted(weights, std::min(weights.size(), list.size()), [&](size_t i) {
                    return (itemIsActive.empty() || itemIsActive[i]) && (!condition || condition(list[i]));
                  }));
  }
  template <class List, class T = typename List::value_type>
  static T GetRandomItemFromWeightedList(const List& list, const std::vector<float>& weights,
                                         const Condition<T>& condition) {
    return GetRandomItemFromWeightedList(list, weights, {}, condition);
  }

 private:
  using Usable = std::function<bool(size_t index)>;
  static std::optional<size_t> RandomFitting(size_t count, const Usable& fits);
  static std::optional<size_t> RandomWeighted(const std::vector<float>& weights, size_t count, const Usable& isUsable);
  template <class List, class T = typename List::value_type>
  static T ItemAt(const List& list, std::optional<size_t> index) {
    return index ? T(list[*index]) : T();
  }
};

}  // namespace Morvent
