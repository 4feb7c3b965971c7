#include "source/Game/Dialogs/NoInternetPopup.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

static constexpr const char* _popup = UIStateConstants::NO_INTERNET_POPUP;

// A battle needs a network only for its end.
static bool IsAmidBattle() {
  const UndecidedBattle& battle = UndecidedBattle::Instance();
  return battle.IsFighting() && !battle.IsResultPending();
}

// A popup that is replaced doesn't come back. So this one waits while the starting game asks a question, or while an
// error is shown.
static bool IsPlaceFree() {
  const std::string shown = UIManagerUtils::GetActiveStateOnLayer(UIManagerUtils::IsAtOnLayer(_popup));
  if (shown.empty() || shown == _popup) return true;
  return !The<QuibStateManager>()->IsLoadingState() && shown != UIStateConstants::ERROR &&
         shown != UIStateConstants::LOADING_ERROR;
}

static bool CanShowPopup() {
  return UIManager::Instance().PossibleStateMap.contains(_popup) && !IsAmidBattle() && IsPlaceFree();
}

Engine::Routine ShowNoInternetPopupCR() {
  while (true) {
    co_await Engine::Until([] { return ConnectionStatus::HasConnection() || CanShowPopup(); });
    if (ConnectionStatus::HasConnection()) co_return;
    UIManager::Instance().ChangeState(_popup);
    co_await Engine::NextFrame();
    PusherConnectionControl::StopAllActions();
    co_await Engine::Until([] { return !UIManagerUtils::IsAtUIState(_popup) || IsAmidBattle(); });
    if (!UIManagerUtils::IsAtUIState(_popup)) co_return;
    UIManager::Instance().DisableLayer(UIManagerUtils::IsAtOnLayer(_popup));  // a battle has begun below it
  }
}

}  // namespace Quib
