#include "source/Common/Components/QuibChangeStateComponent.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Bindings/SpamBlocker.h"

namespace Quib {

DESCRIBE(QuibChangeStateComponent, Morvent::ChangeStateComponent, _callExecuteAtEndOfFrame);

void QuibChangeStateComponent::Execute() {
  if (!SpamBlocker::IsSpamFree()) return;
  if (_callExecuteAtEndOfFrame) {
    Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, [this] { ChangeStateComponent::Execute(); }));
  } else {
    ChangeStateComponent::Execute();
  }
}

}  // namespace Quib
