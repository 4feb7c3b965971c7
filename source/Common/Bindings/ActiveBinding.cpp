#include "source/Common/Bindings/ActiveBinding.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

DESCRIBE(ActiveBinding, Binding, _inverse, _useConditionIfMoreThanOneBinding, _conditionOperator);
DESCRIBE(ActiveByCollectionCountBinding, ActiveBinding, _collectionMinCount);
DESCRIBE(ActiveByEnumBinding, ActiveBinding, _enumValues);

void ActiveBinding::HandleEnable() {
  Binding::HandleEnable();
  Activate(_lastValue);
}

// Logs an error for a text, which can't be a flag: the object would always be visible, or never.
void ActiveBinding::CheckAndSetupBinding() {
  const bool isNew = !_bindingInfo;
  Binding::CheckAndSetupBinding();
  if (!isNew || !_bindingInfo || _bindingInfo->PropertyBinding->Type() != typeid(std::string)) return;
  Engine::Log::Error(Owner().Name + " is shown by the text " + _bindingProperty + "; this needs a boolean value.",
                     *this);
}

void ActiveBinding::SetValue(const Engine::Any& value) { Activate(value.ToBool()); }

void ActiveBinding::Activate(bool isActive) {
  _lastValue = isActive;
  if (_useConditionIfMoreThanOneBinding && _otherBindings.empty()) {
    for (ActiveBinding* binding : Owner().FindAll<ActiveBinding>()) _otherBindings.push_back(binding);
  }
  Owner().SetActive(_useConditionIfMoreThanOneBinding ? CheckOtherBindingsActive(_otherBindings, _conditionOperator)
                                                      : IsEffective());
}

bool ActiveBinding::CheckOtherBindingsActive(const std::vector<Engine::Ref<ActiveBinding>>& bindings,
                                             EConditionOperator conditionOperator) {
  const bool wantsAll = conditionOperator == EConditionOperator::And;
  const auto isEffective = [wantsAll](const auto& binding) { return binding ? binding->IsEffective() : wantsAll; };
  return wantsAll ? std::ranges::all_of(bindings, isEffective) : std::ranges::any_of(bindings, isEffective);
}

bool ActiveByCollectionCountBinding::IsReached(const Engine::Any& collection, int32_t minCount) {
  const Engine::AnyKind* kind = collection.Table();
  const bool isCollection =
      kind && (kind->Is == Engine::AnyKind::Category::List || kind->Is == Engine::AnyKind::Category::Map);
  return isCollection && int64_t(collection.Count()) >= minCount;
}

void ActiveByCollectionCountBinding::SetValue(const Engine::Any& value) {
  Activate(IsReached(value, _collectionMinCount));
}

void ActiveByEnumBinding::SetValue(const Engine::Any& value) {
  Activate(std::ranges::find(_enumValues, int32_t(value.ToInt())) != _enumValues.end());
}

}  // namespace Quib
