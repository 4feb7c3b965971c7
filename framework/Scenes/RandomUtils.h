#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace Morvent {

// A box along the axes: its middle, and how far it reaches from there.
struct Bounds {
  Engine::Vector3 Center, Extents;
};

// Random places and elements. Each choice takes one draw from the engine's generator; where nothing can be chosen the
// answer is T().
struct RandomUtils {
  template <class T>
  using Condition = std::function<bool(const std::type_identity_t<T>& item)>;

  static Engine::Vector3 RandomInsideBounds(const Bounds& bounds);

  template <class List, class T = typename List::value_type>
  static T GetRandomItem(const List& list) {
    return list.empty() ? T() : T(list[size_t(Engine::Random::Range(0, int32_t(list.size())))]);
  }
  // Starts at a random place and takes the first that fits from there; if none follows, the last that fits.
  template <class List, class T = typename List::value_type>
  static T GetRandomItem(const List& list, const Condition<T>& condition) {
    return ItemAt(list, RandomFitting(list.size(), [&](size_t i) { return condition(list[i]); }));
  }

  static int32_t GetRandomIndexFromWeights(const std::vector<float>& weights);  // 0 when none can be chosen
  // An element counts where it has a weight, a true flag if there are flags, and fits the condition if there is one.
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
