#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Quib {

// Shows what players call a region of the catalogue.
class RegionNameBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(RegionNameBinding)
};

}  // namespace Quib
