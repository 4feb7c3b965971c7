/*
 * Passes the state of SpamBlocker on to one component, inverted: blocking disables it, the end of
 * blocking enables it. The subscription is made either at creation or at each enabling; both
 * places test _alwaysCheck, so that just one of them subscribes.
 */
#include "source/Common/Components/Unused/SpamBlockerComponent.h"

#include "source/Common/Bindings/SpamBlocker.h"

namespace Quib {

DESCRIBE(SpamBlockerComponent, Engine::Component, _componentToBlock, _alwaysCheck);

void SpamBlockerComponent::HandleCreation() {
  if (_alwaysCheck) SpamBlocker::OnBlockingChanged().Add(Engine::Bind<&SpamBlockerComponent::OnBlockingChanged>(this));
}

void SpamBlockerComponent::HandleEnable() {
  if (!_alwaysCheck) SpamBlocker::OnBlockingChanged().Add(Engine::Bind<&SpamBlockerComponent::OnBlockingChanged>(this));
}

void SpamBlockerComponent::HandleDisable() {
  // Pairs with HandleEnable, or each further enabling would add another handler.
  if (!_alwaysCheck)
    SpamBlocker::OnBlockingChanged().Remove(Engine::Bind<&SpamBlockerComponent::OnBlockingChanged>(this));
}

void SpamBlockerComponent::OnBlockingChanged(bool isBlocking) {
  if (_componentToBlock) _componentToBlock->SetEnabled(!isBlocking);
}

}  // namespace Quib
