#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Quib {

// Makes the views of its scene known to the interface, for a scene that nobody loads for a UI state; then opens one of
// them, again if it was open.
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
