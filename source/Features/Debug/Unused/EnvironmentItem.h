#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The button of one server environment on the developers' first screen.
class EnvironmentItem : public ViewModel {
 public:
  PropertyBinding<std::string> EnvironmentName;
  PropertyBinding<std::string> UserOptions;
  Engine::Ref<Engine::Label> ButtonLabel;
  DESCRIBED(EnvironmentItem)
};

}  // namespace Quib
