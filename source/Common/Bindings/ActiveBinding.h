#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

ENUM(EConditionOperator, And = 0, Or = 1);

// Shows or hides its own object by a flag. Several on one object may decide together.
class ActiveBinding : public ObservedBinding<> {
 public:
  void HandleEnable() override;
  void CheckAndSetupBinding() override;
  void SetValue(const Engine::Any& value) override;
  void Activate(bool isActive);
  static bool CheckOtherBindingsActive(const std::vector<Engine::Ref<ActiveBinding>>& bindings,
                                       EConditionOperator conditionOperator);

 private:
  bool IsEffective() const { return _lastValue != _inverse; }

  bool _inverse = false;
  bool _lastValue = true;
  bool _useConditionIfMoreThanOneBinding = false;
  EConditionOperator _conditionOperator = EConditionOperator::And;
  std::vector<Engine::Ref<ActiveBinding>> _otherBindings;  // all bindings of the object; found when first needed
  DESCRIBED(ActiveBinding)
};

// Its object is active as long as a collection has at least a certain number of elements.
class ActiveByCollectionCountBinding : public ActiveBinding {
 public:
  static bool IsReached(const Engine::Any& collection, int32_t minCount);  // false for anything but a collection
  void SetValue(const Engine::Any& value) override;

 private:
  int32_t _collectionMinCount = 1;
  DESCRIBED(ActiveByCollectionCountBinding)
};

// Its object is active at some values of an enumeration.
class ActiveByEnumBinding : public ActiveBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<int32_t> _enumValues;
  DESCRIBED(ActiveByEnumBinding)
};

}  // namespace Quib
