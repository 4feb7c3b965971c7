/*
 * Switches components and objects by conditions on the bound value: the size of a collection, a
 * flag, or a comparison with an authored number. The flag binding also remembers its last value to
 * apply it again at each enable, while the other two act only when a value arrives.
 */
#include "source/Common/Bindings/Unused/ConditionalActivatorBindings.h"

#include "source/Common/Bindings/ActiveBinding.h"

namespace Quib {

DESCRIBE(ComponentActivatorByCollectionCountBinding, ComponentActivatorBinding, _collectionMinCount);
DESCRIBE(ActiveBehaviourBinding, Binding, behaviour, _inverse);
DESCRIBE(ConditionalActivatorBinding::ConditionalActivatorBindingListEntry, void, Condition, Value);
DESCRIBE(ConditionalActivatorBinding, Binding, _conditions, _items);

void ComponentActivatorByCollectionCountBinding::SetValue(const Engine::Any& value) {
  Activate(ActiveByCollectionCountBinding::IsReached(value, _collectionMinCount));
}

void ActiveBehaviourBinding::HandleEnable() {
  Binding::HandleEnable();
  // Before the first value this applies true, the initial _lastValue.
  Activate(_lastValue);
}

void ActiveBehaviourBinding::SetValue(const Engine::Any& value) { Activate(value.ToBool()); }

void ActiveBehaviourBinding::Activate(bool isActive) {
  // Stored before the inversion, so that applying it again inverts it only once.
  _lastValue = isActive;
  if (behaviour) behaviour->SetEnabled(isActive != _inverse);
}

void ConditionalActivatorBinding::SetValue(const Engine::Any& value) {
  // Without a value the items keep their state, rather than being compared as a number.
  if (value.IsNone()) return;
  const bool isActive = Evaluate(value);
  for (const auto& item : _items) {
    if (auto component = item.As<Engine::Component>()) {
      component->SetEnabled(isActive);
    } else if (auto object = item.As<Engine::SceneObject>()) {
      object->SetActive(isActive);
    }
  }
}

bool ConditionalActivatorBinding::Evaluate(const Engine::Any& value) const {
  // Both sides are compared as whole numbers: with LessOrEqual and "3", a bound 3 activates and a
  // 4 does not.
  const int64_t given = value.ToInt(), wanted = Engine::Any(_conditions.Value).ToInt();
  switch (_conditions.Condition) {
    case EBehavior::Equal:
      return given == wanted;
    case EBehavior::NotEqual:
      return given != wanted;
    case EBehavior::LessOrEqual:
      return given <= wanted;
    case EBehavior::LessThan:
      return given < wanted;
    case EBehavior::GreaterOrEqual:
      return given >= wanted;
    case EBehavior::GreaterThan:
      return given > wanted;
  }
  // Reached only if the condition is none of the six named ones.
  return false;
}

}  // namespace Quib
