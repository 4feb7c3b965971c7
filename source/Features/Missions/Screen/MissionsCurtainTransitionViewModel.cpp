#include "source/Features/Missions/Screen/MissionsCurtainTransitionViewModel.h"

#include "engine/assets/Scenes.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "source/Common/Animation/Play.h"
#include "source/Features/Missions/MissionMessages.h"
#include "source/Features/Missions/MissionsStates.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(MissionsCurtainTransitionViewModel, ViewModel, _animator);

using Morvent::MessageRouter;
using Morvent::UIManager;
using enum CurtainTransitionMessage::ETransitionState;

std::string MissionsCurtainTransitionViewModel::_transitionState = MissionsStates::IDLE_MISSION;

void MissionsCurtainTransitionViewModel::StartTransition(const std::string& newState) {
  _transitionState = newState;
  UIManager::Instance().ChangeState(MissionsStates::IDLE_MISSION_TRANSITION);
  MessageRouter::RaiseMessage(CurtainTransitionMessage{Started});
}

void MissionsCurtainTransitionViewModel::OnShow() {
  ViewModel::OnShow();
  _fall = StartRoutine(Fall());
}

// The end is also announced when a more important UI state has replaced the curtain, because other code waits for it.
void MissionsCurtainTransitionViewModel::OnHide() {
  StopRoutine(_fall);
  ViewModel::OnHide();
  MessageRouter::RaiseMessage(CurtainTransitionMessage{Ended});
}

static bool IsThere(const std::string& state) {
  return std::ranges::any_of(Engine::Scenes::FindAll<Morvent::AbstractView>(), [&](Morvent::AbstractView* view) {
    return view->IsVisible() && std::ranges::count(view->Configuration().ShowOnStateList(), state) > 0;
  });
}

// The curtain opens once the new state has something to show, or after the longest wait.
Engine::Routine MissionsCurtainTransitionViewModel::Fall() {
  constexpr double longestWait = 10;  // seconds
  co_await Play(_animator, "in", "Closed");
  UIManager::Instance().ChangeState(_transitionState);
  co_await Engine::Until([end = Engine::Time::UnscaledNow() + longestWait] {
    return IsThere(_transitionState) || Engine::Time::UnscaledNow() > end;
  });
  co_await Play(_animator, "out", "Opened");
  ClosePopup(*this);
}

}  // namespace Quib
