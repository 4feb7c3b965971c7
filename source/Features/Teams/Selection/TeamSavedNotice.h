#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// The message that a team was saved, which fades out. View models derive from it, and list its bindings in their own
// DESCRIBE.
struct TeamSavedNotice {
  PropertyBinding<std::string> IsTeamSaved;  // its key
  PropertyBinding<float> TeamSavedAlpha;     // its opacity

 protected:
  Engine::Routine ShowSaved();
};

}  // namespace Quib
