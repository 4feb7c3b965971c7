#pragma once

#include "framework/UI/BaseView.h"

namespace Morvent {

// A view that is only shown and hidden.
class EmptyView : public BaseView<BaseController> {
  DESCRIBED(EmptyView)
};

}  // namespace Morvent
