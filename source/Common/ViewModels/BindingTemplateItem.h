#pragma once

#include <cstdint>

namespace Quib {

// A list, and which of the list binding's element templates shows it. TContext: Engine::Any for any plain list, or a
// shared_ptr to the context that the binding takes.
template <class TContext>
struct BindingTemplateItem {
  TContext Context;
  int32_t Index = 0;
};

}  // namespace Quib
