/*
 * Derives a separate type from the catalogue row without changing its behaviour.
 */
#pragma once

#include "source/Features/Debug/Menu/DebugGenericItemView.h"

namespace Quib {

class DebugGIPlayerProgressionViewModel : public DebugGenericGameItemView {
  DESCRIBED(DebugGIPlayerProgressionViewModel)
};

}  // namespace Quib
