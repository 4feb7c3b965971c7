#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

class RecyclerListBinding;

// Brings the element to the middle at once and exactly.
class RecyclerCentralizeAtIndexBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<RecyclerListBinding> _recyclerListBinding;
  DESCRIBED(RecyclerCentralizeAtIndexBinding)
};

}  // namespace Quib
