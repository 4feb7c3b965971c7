#include "source/Features/Home/Buttons/HomeAnimatorController.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Animation/UIAnimationTransition.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(HomeAnimatorController, Engine::Component, _triggerDelay);

void HomeAnimatorController::HandleSceneStart() {
  Engine::Component::HandleSceneStart();
  for (UIAnimationTransition* transition : Owner().FindAll<UIAnimationTransition>()) _transitions.push_back(transition);
  Morvent::MessageRouter::AddListener<SetInputMessage>(Engine::Bind<&HomeAnimatorController::HandleInput>(this));
  _isAtHome = UIManagerUtils::IsAtUIState(UIStateConstants::HOME);
  if (_isAtHome) Trigger(true);
}

void HomeAnimatorController::HandleInput(const SetInputMessage& message) {
  const bool isAtHome = message.Input == EInputSystem::HomeInput;
  if (std::exchange(_isAtHome, isAtHome) != isAtHome) Trigger(isAtHome);
}

// InvokeLater also runs while the interface is hidden, so that it is in the right state when it returns.
void HomeAnimatorController::Trigger(bool show) {
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_triggerDelay), Engine::Bind(this, [this, show] {
                                     for (const auto& transition : _transitions) {
                                       if (transition) transition->DoTransition(show);
                                     }
                                   }));
}

}  // namespace Quib
