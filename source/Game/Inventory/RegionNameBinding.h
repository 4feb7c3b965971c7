#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Quib {

class RegionFacade;

// Shows what players call a region of the catalogue.
class RegionNameBinding : public TextBinding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<RegionFacade> _regionFacade;
  DESCRIBED(RegionNameBinding)
};

}  // namespace Quib
