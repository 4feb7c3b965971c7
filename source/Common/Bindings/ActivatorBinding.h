#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Shows or hides a row of objects: all of them by a flag, or each one by comparing its index with a number.
class ActivatorBinding : public ObservedBinding<> {
 public:
  // EqualOrLast: a number past the end means the last object.
  NESTED_ENUM(EBehavior, Equal = 0, LessOrEqual = 1, LessThan = 2, GreaterOrEqual = 3, GreaterThan = 4, EqualOrLast = 5)

  void SetValue(const Engine::Any& value) override;
  virtual void SetTargetActive(Engine::SceneObject& target, bool isActive);

 private:
  bool IsActiveAt(int32_t index, int32_t value) const;

  bool _indexBased = false, _inverse = false;
  EBehavior _behavior = EBehavior::Equal;
  std::vector<Engine::Ref<Engine::SceneObject>> _items;
  DESCRIBED(ActivatorBinding)
};

}  // namespace Quib
