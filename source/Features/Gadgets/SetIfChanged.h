#pragma once

#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// Sets a property only if its value differs. Otherwise pictures would load again, and lists would start at their top.
template <class T, class U>
void SetIfChanged(PropertyBinding<T>& shown, U&& value) {
  if (!(shown.Value() == value)) shown = std::forward<U>(value);
}

}  // namespace Quib
