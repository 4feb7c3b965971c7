#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/UI/AbstractView.h"

namespace Morvent {

// Stands between the UI manager and all views of one kind: passes changes of state on to them and hears what they do.
// The manager makes one of each class, when its first view binds.
class BaseController : public Engine::Object {
 public:
  BaseController();

  virtual void OnHide(AbstractView&) {}        // its elements are switched off
  virtual void OnShow(AbstractView&) {}        // its elements are switched on
  virtual void OnTransition(AbstractView&) {}  // the view stays, in another state
  virtual void DisableController();            // the manager drops it, for want of views
  virtual void RegisterView(AbstractView& pView);
  virtual void UnregisterView(AbstractView& pView);
  virtual void UnregisterViewAt(int32_t index);
  void RemoveMissingViews();

  bool HasRegisteredView() const { return !_view.empty(); }
  bool IsViewVisible() const;
  bool IsViewHiding() const;
  template <class T>
  Engine::Ref<T> GetView() const {  // the first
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
