#include "source/Common/Bindings/Lists/RecyclerListScrollTargetBinding.h"

#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

DESCRIBE(RecyclerListScrollTargetBinding, Binding, _smooth, _rowsOrColumnsBefore, _recyclerListBinding);

void RecyclerListScrollTargetBinding::SetValue(const Engine::Any& value) {
  if (!_recyclerListBinding) _recyclerListBinding = Owner().Find<RecyclerListBinding>();
  const auto* index = value.As<int32_t>();
  if (index && _recyclerListBinding) _recyclerListBinding->CentralizeAtIndex(*index, _smooth, _rowsOrColumnsBefore);
}

}  // namespace Quib
