#include "source/Common/Bindings/Lists/RecyclerTargetBindings.h"

#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

DESCRIBE(RecyclerListScrollTargetBinding, Binding, _smooth, _rowsOrColumnsBefore, _recyclerListBinding);
DESCRIBE(RecyclerCentralizeAtIndexBinding, Binding, _recyclerListBinding);

void RecyclerListScrollTargetBinding::SetValue(const Engine::Any& value) {
  if (!_recyclerListBinding) _recyclerListBinding = Owner().Find<RecyclerListBinding>();
  const auto* index = value.As<int32_t>();
  if (index && _recyclerListBinding) _recyclerListBinding->CentralizeAtIndex(*index, _smooth, _rowsOrColumnsBefore);
}

void RecyclerCentralizeAtIndexBinding::SetValue(const Engine::Any& value) {
  const auto* index = value.As<int32_t>();
  if (index && _recyclerListBinding) _recyclerListBinding->CentralizeAtIndex(*index, false);
}

}  // namespace Quib
