#pragma once

#include "framework/UI/BaseView.h"

namespace Morvent {

// Shows and hides, and nobody needs to know.
class EmptyView : public BaseView<BaseController> {
  DESCRIBED(EmptyView)
};

}  // namespace Morvent
