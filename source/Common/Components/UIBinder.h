#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Quib {

// Registers the views of its scene with the interface, if the scene isn't loaded for a UI state. Then it opens one of
// them, or reopens it.
class UIBinder : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  Engine::Routine OpenState();

  std::string UIState;
  bool ChangeUIState = false;  // false: the views are only bound
  DESCRIBED(UIBinder)
};

}  // namespace Quib
