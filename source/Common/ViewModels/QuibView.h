#pragma once

#include <vector>

#include "framework/UI/BaseView.h"
#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Quib {

class ViewModel;

// The one controller of all the game's views.
class ControllerAbstraction : public Morvent::BaseController {
 public:
  void OnHide(Morvent::AbstractView& view) override;
  void OnShow(Morvent::AbstractView& view) override;
  void OnTransition(Morvent::AbstractView& view) override;
};

// The view of a screen or popup. It notifies the view models on its object and below when it is shown and hidden, and
// passes them the context of the UI state. View models below another view belong to that one.
class QuibView : public Morvent::BaseView<ControllerAbstraction>, public IQuibUIActivatorObserver {
 public:
  void HandleCreation() override;
  bool HasActivatedOnce() const override { return _hasActivatedOnce; }
  void SetUIActive(bool active) override;
  virtual void OnShow();
  virtual void OnHide();
  virtual void OnTransition();

  // For a view whose scene was loaded only after its state was entered.
  void LateBind(const Engine::Any& context, bool canSetData);

 private:
  template <class F>
  void ForEachViewModel(F visit);

  std::vector<Engine::Ref<ViewModel>> _vmList;
  bool _startEnabled = false;  // its object is activated with the screen
  bool _visible = false;
  bool _hasActivatedOnce = false;
  DESCRIBED(QuibView)
};

}  // namespace Quib
