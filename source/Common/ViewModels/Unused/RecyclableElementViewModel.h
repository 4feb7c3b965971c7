#pragma once

#include <limits>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// What a list element is to show. Each new one counts as new data, whatever it holds; the same one again does not.
struct ElementContext : Engine::Object {
  ElementContext();
  const int32_t hashCode;
};

// A list element that is only built anew when it is handed another context than it shows.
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
