#include "source/Game/Dialogs/NoInternetPopup.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

static bool IsShown(const std::string& state) {
  const auto& states = UIManager::Instance().OrderedStates();
  return std::find(states.begin(), states.end(), state) != states.end();
}
static bool CanShowPopup() {
  return UIManager::Instance().PossibleStateMap.contains(UIStateConstants::NO_INTERNET_POPUP) &&
         !IsShown(UIStateConstants::LOADING_ERROR);
}

Engine::Routine ShowNoInternetPopupCR() {
  co_await Engine::Until(&CanShowPopup);
  UIManager::Instance().ChangeState(UIStateConstants::NO_INTERNET_POPUP);
  co_await Engine::NextFrame();
  PusherConnectionControl::StopAllActions();
  co_await Engine::Until([] { return !IsShown(UIStateConstants::NO_INTERNET_POPUP); });
}

}  // namespace Quib
