#pragma once

#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib {

// A list whose items appear one after the other, as bindings use it.
struct IAnimatedCollectionList : Engine::Object {
  float Interval = 0;  // seconds between two items
  bool ForceRestartAnimation = false;
  Engine::Callback<void(const Engine::Any& item)> OnRevealItem;
  virtual Engine::Any Elements() const = 0;  // a list
};

template <class T>
struct AnimatedCollectionList : IAnimatedCollectionList, std::vector<T> {
  AnimatedCollectionList() = default;
  explicit AnimatedCollectionList(std::vector<T> items) : std::vector<T>(std::move(items)) {}
  Engine::Any Elements() const override { return Engine::Any(std::vector<T>(*this)); }
};

}  // namespace Quib
