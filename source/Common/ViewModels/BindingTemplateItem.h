#pragma once

#include <cstdint>

namespace Quib {

// A list with the index of the list binding's template that shows it. TContext: Engine::Any for any plain list, or a
// shared_ptr to the context that the binding takes.
template <class TContext>
struct BindingTemplateItem {
  TContext Context;
  int32_t Index = 0;
};

}  // namespace Quib
