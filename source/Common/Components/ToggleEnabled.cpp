/*
 * Switches whether a button reacts; `ToggleNow` can only switch it on, and without a target
 * nothing happens.
 */
#include "source/Common/Components/ToggleEnabled.h"

namespace Quib {

DESCRIBE(ToggleEnabled, Engine::Component, Target, ToggleNow, Toggle);

void ToggleEnabled::ToggleNow() {
  if (Target) Target->Interactable = true;
}
void ToggleEnabled::Toggle() {
  if (Target) Target->Interactable = !Target->Interactable;
}

}  // namespace Quib
