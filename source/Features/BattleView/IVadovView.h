#pragma once

#include "source/Features/BattleView/BusyState.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
struct BaseVadovFlowEvent;
struct WaitForInputVadovFlowEvent;
}  // namespace Battle

ENUM(EAutoPlayBehavior, None, Partial, Full);  // how much of a battle was played automatically

// Chooses a target and a skill for the fighter whose turn it is, at once or later.
struct IInputHandler {
  Engine::Event<Battle::VadovCharacter&, const std::string&> OnInput;  // the target and one of the turn owner's skills

  virtual ~IInputHandler() = default;
  virtual void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) = 0;
  virtual EAutoPlayBehavior GetAutoPlayBehavior() const { return EAutoPlayBehavior::None; }
};

// Shows a battle for its director: on the stage, or as lines in the log.
struct IVadovView : Engine::Object, IInputHandler {
  BusyState Busy;  // the next event waits for it

  virtual void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent) = 0;  // only called while the view isn't busy
  virtual void ResetScene() {}                                                // all fighters return to their places
};

}  // namespace Quib
