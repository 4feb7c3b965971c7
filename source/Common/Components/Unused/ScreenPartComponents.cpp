/*
 * Both components look up one neighbour on their own object, the animator or the rectangle, and do
 * nothing if it is missing.
 */
#include "source/Common/Components/Unused/ScreenPartComponents.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(KeepAnimatorControllerStates, Engine::Component);
DESCRIBE(ManualLayoutRebuildComponent, Engine::Component);

void KeepAnimatorControllerStates::HandleCreation() {
  if (auto animator = Owner().Find<Engine::Animator>()) animator->KeepsStateWhileInactive = true;
}

void ManualLayoutRebuildComponent::HandleEnable() {
  auto rect = Owner().Find<Engine::UiRect>();
  if (!rect) return;
  // Waits a frame, so that whatever else changes in this one is already in place.
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, [rect] { Engine::MarkLayout(*rect); }), this);
}

}  // namespace Quib
