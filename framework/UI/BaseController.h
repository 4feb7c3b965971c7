#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/UI/AbstractView.h"

namespace Morvent {

// Connects the UI manager with all views that use this class of controller: passes changes of state on to them and
// receives their events. The manager creates it when the first of these views registers.
class BaseController : public Engine::Object {
 public:
  BaseController();

  virtual void OnHide(AbstractView&) {}        // called after the animation that hides the view
  virtual void OnShow(AbstractView&) {}        // called before the animation that shows the view
  virtual void OnTransition(AbstractView&) {}  // the view stays visible in another state
  virtual void DisableController();            // called when the manager drops it, since it has no views
  virtual void RegisterView(AbstractView& pView);
  virtual void UnregisterView(AbstractView& pView);
  virtual void UnregisterViewAt(int32_t index);
  void RemoveMissingViews();

  bool HasRegisteredView() const { return !_view.empty(); }
  bool IsViewVisible() const;
  bool IsViewHiding() const;
  template <class T>
  Engine::Ref<T> GetView() const {  // the first one
    for (const auto& view : _view) {
      if (Engine::Ref<T> found = view.template As<T>()) return found;
    }
    return {};
  }

 protected:
  void AddListeners();
  void RemoveListeners();

  std::vector<Engine::Ref<AbstractView>> _view;

 private:
  void BeforeViewStateChange(const std::string& current, const std::string& next, int32_t layer,
                             const Engine::Any& context);
  void AfterViewStateChange(const std::string& previous, const std::string& current, int32_t layer,
                            const Engine::Any& context);
  void OnVisibilityChanged(AbstractView& sender, const VisibilityChangedEventArgs& e);
  void OnTransitionStarting(AbstractView& sender);
  void ForEachView(const std::function<void(AbstractView&)>& visit);
  void Listen(AbstractView& view);
  void StopListening(AbstractView& view);
};

}  // namespace Morvent
