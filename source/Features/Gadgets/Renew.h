#pragma once

#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// Pictures and lists begin anew with each value that they are told, also with the same one. They are told of others only.
template <class T, class U>
void Renew(PropertyBinding<T>& shown, U&& value) {
  if (!(shown.Value() == value)) shown = std::forward<U>(value);
}

}  // namespace Quib
