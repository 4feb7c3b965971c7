#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Quib {

// For a scene that isn't loaded for a UI state: registers the views below its object with the interface. If
// `ChangeUIState` is set, it then opens `UIState`, or reopens it.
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
