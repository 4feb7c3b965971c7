#pragma once

#include <string>
#include <vector>

#include "source/Common/Bindings/ComponentActivatorBinding.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

class ComponentActivatorByCollectionCountBinding : public ComponentActivatorBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  int32_t _collectionMinCount = 1;
  DESCRIBED(ComponentActivatorByCollectionCountBinding)
};

// Switches a component, and again at each enable, whatever has switched it meanwhile.
class ActiveBehaviourBinding : public Binding {
 public:
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  void Activate(bool isActive);

 private:
  Engine::Ref<Engine::Component> behaviour;
  bool _inverse = false;
  bool _lastValue = true;
  DESCRIBED(ActiveBehaviourBinding)
};

// Switches components and objects by comparing a number with an authored one.
class ConditionalActivatorBinding : public Binding {
 public:
  NESTED_ENUM(EBehavior, Equal = 0, NotEqual = 1, LessOrEqual = 2, LessThan = 3, GreaterOrEqual = 4, GreaterThan = 5)
  struct ConditionalActivatorBindingListEntry {
    EBehavior Condition = EBehavior::Equal;
    std::string Value;  // a whole number
    RECORD(ConditionalActivatorBindingListEntry)
  };

  void SetValue(const Engine::Any& value) override;
  bool Evaluate(const Engine::Any& value) const;

 private:
  ConditionalActivatorBindingListEntry _conditions;
  std::vector<Engine::Ref<Engine::Object>> _items;
  DESCRIBED(ConditionalActivatorBinding)
};

}  // namespace Quib
