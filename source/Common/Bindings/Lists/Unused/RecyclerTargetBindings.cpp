#include "source/Common/Bindings/Lists/Unused/RecyclerTargetBindings.h"

#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

DESCRIBE(RecyclerCentralizeAtIndexBinding, Binding, _recyclerListBinding);

void RecyclerCentralizeAtIndexBinding::SetValue(const Engine::Any& value) {
  const auto* index = value.As<int32_t>();
  if (index && _recyclerListBinding) _recyclerListBinding->CentralizeAtIndex(*index, false);
}

}  // namespace Quib
