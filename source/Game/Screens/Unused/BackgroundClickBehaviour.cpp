#include "source/Game/Screens/Unused/BackgroundClickBehaviour.h"

#include "engine/assets/Scenes.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(BackgroundClickBehaviourAction, void, _type, _disableLayer, _changeState, _callEvent);
DESCRIBE(BackgroundClickBehaviourListener, GraphicClickListener, _sortingOrder);
DESCRIBE(BackgroundClickBehaviour, Engine::Component, DelaySecondsToActivate, _action, _sortingOrder,
         _callExecuteActionAtEndOfFrame);

void BackgroundClickBehaviourAction::Execute() const {
  switch (_type) {
    case BackgroundClickBehaviourType::ChangeState:
      if (!_changeState.empty()) Morvent::UIManager::Instance().ChangeState(_changeState);
      break;
    case BackgroundClickBehaviourType::DisableLayer:
      Morvent::UIManager::Instance().DisableLayer(_disableLayer);
      break;
    case BackgroundClickBehaviourType::CallMethod:
      _callEvent.Raise();
      break;
  }
}

// ---- The touched area

void BackgroundClickBehaviourListener::SetSortingOrder(int32_t order) {
  if (_canvasComponent) {
    _canvasComponent->SortingOrder = order;
  } else {
    _sortingOrder = order;
  }
}

void BackgroundClickBehaviourListener::HandleCreation() { Owner().Require<Engine::Canvas>(); }

void BackgroundClickBehaviourListener::HandleSceneStart() {
  GraphicClickListener::HandleSceneStart();
  _canvasComponent = Owner().Find<Engine::Canvas>();
  _canvasComponent->OverrideSorting = true;
  _canvasComponent->SortingOrder = _sortingOrder;
  Owner().Layer = Engine::Scenes::Layer("UI");
  FillCanvas();
}

void BackgroundClickBehaviourListener::FillCanvas() {
  const Engine::UiRect& screen = _canvasComponent->Root().GetRect();
  const auto corners = screen.WorldCorners();
  Engine::UiRect& rect = GetRect();
  rect.Pivot = {0.5f, 0.5f};
  rect.AnchoredPosition = {};
  Owner().SetLocalScale({1, 1, 1});
  Owner().SetRotation({});
  Owner().SetPosition((corners[0] + corners[2]) / 2);
  rect.SetSize(0, screen.Size().X);
  rect.SetSize(1, screen.Size().Y);
}

// ---- The popup

void BackgroundClickBehaviour::HandleEnable() {
  _delayTime = DelaySecondsToActivate;
  if (TutorialStatus::IsCompleted()) StartRoutine(ActivateOverlay());
}

void BackgroundClickBehaviour::HandleDisable() {
  StopAllRoutines();
  if (_overlayObject) _overlayObject->SetActive(false);
}

Engine::Routine BackgroundClickBehaviour::ActivateOverlay() {
  while (_delayTime > 0) {
    _delayTime -= Engine::Time::Delta();
    co_await Engine::NextFrame();
  }
  if (!_overlayObject) {
    CreateOverlay();
    co_await Engine::NextFrame();
  }
  _overlayObject->SetActive(true);
}

void BackgroundClickBehaviour::CreateOverlay() {
  _overlayObject = Engine::SceneObject::Create("raycast_listener_object", Owner());
  _overlayObject->SetSiblingIndex(0);  // beneath the popup's own content
  auto& listener = _overlayObject->Add<BackgroundClickBehaviourListener>();
  listener.OnClick.Add(Engine::Bind<&BackgroundClickBehaviour::ExecuteAction>(this));
  listener.SetSortingOrder(_sortingOrder);
}

void BackgroundClickBehaviour::ExecuteAction(const Engine::PointerEvent&) {
  if (!_action) return;
  if (_callExecuteActionAtEndOfFrame) {
    Morvent::EventProxy::InvokeAtEndOfFrame([action = _action] { action->Execute(); });
  } else {
    _action->Execute();
  }
}

}  // namespace Quib
