#pragma once

#include "source/Features/Debug/Menu/DebugGenericItemView.h"
#include "source/Features/Debug/Menu/Unused/DebugGIPlayerProgressionViewModel.h"

namespace Quib {

class DebugGIPlayerProgressionViewModel : public DebugGenericGameItemView {
  DESCRIBED(DebugGIPlayerProgressionViewModel)
};

}  // namespace Quib
