#include "source/Common/Bindings/ActivatorBinding.h"

namespace Quib {

DESCRIBE(ActivatorBinding, Binding, _indexBased, _inverse, _behavior, _items);

void ActivatorBinding::SetValue(const Engine::Any& value) {
  for (size_t i = 0; i < _items.size(); ++i) {
    if (!_items[i]) continue;
    SetTargetActive(*_items[i],
                    _indexBased ? IsActiveAt(int32_t(i), int32_t(value.ToInt())) : value.ToBool() != _inverse);
  }
}

bool ActivatorBinding::IsActiveAt(int32_t index, int32_t value) const {
  switch (_behavior) {
    case EBehavior::Equal:
      return index == value;
    case EBehavior::LessOrEqual:
      return index <= value;
    case EBehavior::LessThan:
      return index < value;
    case EBehavior::GreaterOrEqual:
      return index >= value;
    case EBehavior::GreaterThan:
      return index > value;
    case EBehavior::EqualOrLast:
      return index == std::min(value, int32_t(_items.size()) - 1);
  }
  return false;
}

void ActivatorBinding::SetTargetActive(Engine::SceneObject& target, bool isActive) { target.SetActive(isActive); }

}  // namespace Quib
