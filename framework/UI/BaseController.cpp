#include "framework/UI/BaseController.h"

#include <algorithm>

#include "framework/Pools/PooledList.h"
#include "framework/Pools/PooledSet.h"
#include "framework/UI/CallSequence.h"
#include "framework/UI/UIManager.h"

namespace Morvent {

BaseController::BaseController() { AddListeners(); }

void BaseController::AddListeners() {
  UIManager& manager = UIManager::Instance();
  manager.OnBeforeViewStateChange.Add(Engine::Bind<&BaseController::BeforeViewStateChange>(this));
  manager.OnAfterViewStateChange.Add(Engine::Bind<&BaseController::AfterViewStateChange>(this));
  RemoveMissingViews();
  for (const auto& view : _view) Listen(*view);
}

void BaseController::RemoveListeners() {
  UIManager& manager = UIManager::Instance();
  manager.OnBeforeViewStateChange.Remove(Engine::Bind<&BaseController::BeforeViewStateChange>(this));
  manager.OnAfterViewStateChange.Remove(Engine::Bind<&BaseController::AfterViewStateChange>(this));
  RemoveMissingViews();
  for (const auto& view : _view) StopListening(*view);
}

void BaseController::DisableController() { RemoveListeners(); }

void BaseController::Listen(AbstractView& view) {
  view.VisibilityChange.Add(Engine::Bind<&BaseController::OnVisibilityChanged>(this));
  view.TransitionStarting.Add(Engine::Bind<&BaseController::OnTransitionStarting>(this));
}

void BaseController::StopListening(AbstractView& view) {
  view.VisibilityChange.Remove(Engine::Bind<&BaseController::OnVisibilityChanged>(this));
  view.TransitionStarting.Remove(Engine::Bind<&BaseController::OnTransitionStarting>(this));
}

// ---- Its views

void BaseController::RegisterView(AbstractView& pView) {
  if (std::ranges::count(_view, Engine::Ref(pView)) > 0) return;
  _view.push_back(pView);
  Listen(pView);
  PooledList<std::string> states;
  UIManager::Instance().GetCurrentStatesNonAlloc(states);
  pView.ApplyViewState(states);
}

void BaseController::UnregisterView(AbstractView& pView) {
  auto found = std::ranges::find(_view, Engine::Ref(pView));
  if (found != _view.end()) BaseController::UnregisterViewAt(int32_t(found - _view.begin()));
}

void BaseController::UnregisterViewAt(int32_t index) {
  if (index < 0 || size_t(index) >= _view.size()) return;
  if (AbstractView* view = _view[size_t(index)].Get()) StopListening(*view);
  _view.erase(_view.begin() + index);
}

void BaseController::RemoveMissingViews() {
  for (size_t i = _view.size(); i-- > 0;) {
    if (!_view[i]) UnregisterViewAt(int32_t(i));
  }
}

bool BaseController::IsViewVisible() const {
  return std::ranges::any_of(_view, [](const auto& view) { return view && view->IsVisible(); });
}

bool BaseController::IsViewHiding() const {
  return std::ranges::any_of(_view, [](const auto& view) { return view && view->IsPlayingHideAnimation(); });
}

// ---- Changes of state

// Calls `visit` for the views that are registered now; `visit` may add or destroy views.
void BaseController::ForEachView(const std::function<void(AbstractView&)>& visit) {
  RemoveMissingViews();
  auto views = PooledList<Engine::Ref<AbstractView>>::Get(_view);
  CallSequence::Run(views.size(), [&](size_t i) {
    if (!views[i]) return;
    AbstractView& view = *views[i];
    Engine::FrameClock::Guard([&] { return "The view " + view.Owner().Name + " failed to handle a change of state"; },
                              [&] { visit(view); });
  });
}

void BaseController::BeforeViewStateChange(const std::string& current, const std::string& next, int32_t,
                                           const Engine::Any& context) {
  PooledSet<std::string> postStates;
  UIManager::Instance().GetCurrentStatesNonAlloc(postStates);
  postStates.erase(current);
  ForEachView([&](AbstractView& view) { view.TryToHide(postStates, current, next, context); });
}

void BaseController::AfterViewStateChange(const std::string& previous, const std::string& current, int32_t,
                                          const Engine::Any& context) {
  ForEachView([&](AbstractView& view) { view.TryToShow(previous, current, context); });
}

void BaseController::OnVisibilityChanged(AbstractView& sender, const VisibilityChangedEventArgs& e) {
  if (!Engine::Ref(sender)) return;
  if (e.IsVisible) {
    OnShow(sender);
  } else {
    OnHide(sender);
  }
}

void BaseController::OnTransitionStarting(AbstractView& sender) {
  if (Engine::Ref(sender)) OnTransition(sender);
}

}  // namespace Morvent
