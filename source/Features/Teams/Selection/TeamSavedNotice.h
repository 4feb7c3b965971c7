#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// The word that a team was saved, which fades by itself. For view models to derive from; they list these bindings as
// theirs.
struct TeamSavedNotice {
  PropertyBinding<std::string> IsTeamSaved;  // its key
  PropertyBinding<float> TeamSavedAlpha;     // its opacity

 protected:
  Engine::Routine TellSaved();
};

}  // namespace Quib
