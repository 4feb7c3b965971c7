#pragma once

#include <limits>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The data of a list element. Each new object counts as new data, whatever it contains; the same object doesn't.
struct ElementContext : Engine::Object {
  ElementContext();
  const int32_t hashCode;
};

// A list element that is rebuilt only when its context changes.
class RecyclableElementViewModel : public ViewModel {
 public:
  void UpdateIfDirty(const Engine::Any& data) override;
  void SetData(const Engine::Any& data) override;  // derived ones call it
  bool IsDirty(const Engine::Any& data) const;     // all data but a known ElementContext is

 private:
  int32_t previousHashCode = std::numeric_limits<int32_t>::min();
  DESCRIBED(RecyclableElementViewModel)
};

}  // namespace Quib
