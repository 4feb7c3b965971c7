#pragma once

#include "source/Common/Content/OnlineBundleContentManager.h"

namespace Quib {

// The bundles of the tutorial.
class OnlineTutorialContentManager : public OnlineBundleContentManager {
 public:
  OnlineTutorialContentManager();
};

}  // namespace Quib
