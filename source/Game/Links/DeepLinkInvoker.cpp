#include "source/Game/Links/DeepLinkInvoker.h"

#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Phase = EDeepLinkInvokerState;

void DeepLinkInvoker::SetState(Phase state) {
  _state = state;
  if (state == Phase::Ready && _pendingDeepLinkCommand) {
    ExecuteDeepLinkCommand(std::exchange(_pendingDeepLinkCommand, {}), std::exchange(_ignoreTutorialCheck, false));
  }
}

void DeepLinkInvoker::Reset() { *this = {}; }

static bool IsAtCriticalState() {
  using State = UIStateConstants;
  return UIManagerUtils::IsWaitingForBattle() ||
         UIManagerUtils::IsAtOneOfTheseStates(
             {State::GAME_PAUSED, State::GAME_SETTINGS, State::BLOCKER_LOADING, State::RECOVER_ACCOUNT,
              State::ARE_YOU_SURE, State::MAINTENANCE_POPUP, State::ERROR, State::STORAGE_ERROR, State::INTRO,
              State::VADOV, State::CRATES_POPUP, State::CRATES_REWARD, State::CHOOSE_YOUR_NAME_POPUP,
              State::CONNECTION_LOADING, State::LEVEL_UP_POPUP, State::LEVEL_UP_CONGRATS, State::LEADERBOARDS_PROMOTION,
              State::SET_DEFENDERS, State::END_MATCH_ANY});
}

void DeepLinkInvoker::ExecuteDeepLinkCommand(DeepLinkCommand command, bool ignoreTutorialCheck) {
  if (_state == Phase::Initializing) {
    _pendingDeepLinkCommand = std::move(command);
    _ignoreTutorialCheck = ignoreTutorialCheck;
  } else if (_state == Phase::Ready && (ignoreTutorialCheck || TutorialStatus::IsCompleted()) && !IsAtCriticalState()) {
    command->Execute();
  }
}

}  // namespace Quib
