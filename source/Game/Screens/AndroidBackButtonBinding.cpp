#include "source/Game/Screens/AndroidBackButtonBinding.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiRect.h"
#include "framework/Pools/PooledList.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Game/Screens/SkipPopup.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(AndroidBackButtonBinding, CommandBinding, _isCloseButton, _doNotSkip, _ignoreBackButtonStack);

std::vector<AndroidBackButtonBinding*> AndroidBackButtonBinding::_backButtonsStack;

void AndroidBackButtonBinding::HandleEnable() {
  CommandBinding::HandleEnable();
  if (!_ignoreBackButtonStack) RegisterBackButton();
}

void AndroidBackButtonBinding::HandleDisable() { UnregisterBackButton(); }

void AndroidBackButtonBinding::RegisterBackButton() {
  if (std::ranges::find(_backButtonsStack, this) == _backButtonsStack.end()) _backButtonsStack.push_back(this);
}

void AndroidBackButtonBinding::UnregisterBackButton() { std::erase(_backButtonsStack, this); }

// A popup covers the screen, even a screen that was opened after it.
bool AndroidBackButtonBinding::ValidateBackButtonOnTop(bool hasPopup) const {
  const auto canReact = [hasPopup](const auto* button) { return button->_isCloseButton || !hasPopup; };
  const auto top = std::find_if(_backButtonsStack.rbegin(), _backButtonsStack.rend(), canReact);
  return _backButtonsStack.empty() || (top != _backButtonsStack.rend() && *top == this);
}

// Whether a locked screen covers the button. A button that can't be tapped must not react to the back key either.
static bool IsBehindLock(const Engine::SceneObject& button) {
  if (!UIManagerUtils::IsAtOneOfTheseStates({UIStateConstants::BLOCKER, UIStateConstants::BLOCKER_LOADING}))
    return false;
  const auto rect = button.Find<Engine::UiRect>();
  if (!rect) return true;
  const auto hits = Engine::EventSystem::HitsAt(Engine::EventSystem::MiddleOf(*rect));
  return hits.empty() || !hits[0]->IsBelow(button);
}

void AndroidBackButtonBinding::HandleFrame() {
  const bool isPressed = Engine::Input::KeyWentDown("escape");
  if (!isPressed && (_doNotSkip || !SkipPopup::SkipPopups)) return;
  Morvent::PooledList<std::string> states;
  Morvent::UIManager::Instance().GetCurrentStatesNonAlloc(states);
  std::erase(states, UIStateConstants::LOADING_ZIPPLET);  // the runner isn't a popup
  const bool hasPopup = states.size() >= 2;
  if (!isPressed && !hasPopup) return;
  if ((hasPopup && !_isCloseButton) || !ValidateBackButtonOnTop(hasPopup) || !TutorialStatus::IsCompleted()) return;
  if (IsBehindLock(Owner())) return;
  // Going back may uncover the next back button, which must not react to the same key press.
  static int32_t handledFrame = -1;
  if (std::exchange(handledFrame, Engine::Time::Frame()) != Engine::Time::Frame()) React();
}

void AndroidBackButtonBinding::React() {
  if (!_hasTargetMethod()) {
    Engine::PointerEvent event;
    Engine::EventSystem::Send(Owner(), Engine::PointerKind::Click, event);
  } else if (SpamBlocker::IsSpamFree()) {
    SpamBlocker::BlockSpam();
    Invoke();
  }
}

}  // namespace Quib
