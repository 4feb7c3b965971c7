#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

class RecyclerListBinding;

// Brings the element with this index to the middle of a recycling list.
class RecyclerListScrollTargetBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  bool _smooth = false;
  int32_t _rowsOrColumnsBefore = 1;                       // centres the line that many lines before it
  Engine::Ref<RecyclerListBinding> _recyclerListBinding;  // null: that on its object
  DESCRIBED(RecyclerListScrollTargetBinding)
};

}  // namespace Quib
