#pragma once

#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// Messages: a portrait follows the switch in the top bar that shows what all characters wear, or no longer does.
struct LinkBindingToGadgetsTopBarToggleManagerMessage {
  PropertyBinding<bool>* UIActivePropertyBinding = nullptr;
};
struct UnlinkBindingToGadgetsTopBarToggleManagerMessage {
  PropertyBinding<bool>* UIActivePropertyBinding = nullptr;
};

}  // namespace Quib
