#include "source/Common/ViewModels/Unused/RecyclableElementViewModel.h"

#include <atomic>

namespace Quib {

DESCRIBE(RecyclableElementViewModel, ViewModel);

// Contexts are compared by a number, not by their address, which could be reused.
static int32_t NextHashCode() {
  static std::atomic<int32_t> last = 0;
  return ++last;
}

ElementContext::ElementContext() : hashCode(NextHashCode()) {}

bool RecyclableElementViewModel::IsDirty(const Engine::Any& data) const {
  const auto* context = data.As<ElementContext>();
  return !context || context->hashCode != previousHashCode;
}

void RecyclableElementViewModel::SetData(const Engine::Any& data) {
  if (const auto* context = data.As<ElementContext>()) previousHashCode = context->hashCode;
}

void RecyclableElementViewModel::UpdateIfDirty(const Engine::Any& data) {
  if (IsDirty(data)) ViewModel::UpdateIfDirty(data);
}

}  // namespace Quib
