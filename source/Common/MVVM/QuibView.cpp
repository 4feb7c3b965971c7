#include "source/Common/MVVM/QuibView.h"

#include "source/Common/MVVM/ViewModel.h"

namespace Quib {

DESCRIBE(QuibView, Morvent::AbstractView, _startEnabled);

void ControllerAbstraction::OnHide(Morvent::AbstractView& view) {
  if (auto* quibView = dynamic_cast<QuibView*>(&view)) quibView->OnHide();
}
void ControllerAbstraction::OnShow(Morvent::AbstractView& view) {
  if (auto* quibView = dynamic_cast<QuibView*>(&view)) quibView->OnShow();
}
void ControllerAbstraction::OnTransition(Morvent::AbstractView& view) {
  if (auto* quibView = dynamic_cast<QuibView*>(&view)) quibView->OnTransition();
}

void QuibView::HandleCreation() {
  AbstractView::HandleCreation();
  _vmList.clear();
  for (ViewModel* viewModel : Owner().FindAllBelow<ViewModel>()) {
    if (viewModel->Owner().FindAbove<QuibView>().Get() == this) _vmList.emplace_back(viewModel);
  }
}

void QuibView::SetUIActive(bool active) {
  if (!active || _hasActivatedOnce) return;
  _hasActivatedOnce = true;
  if (_startEnabled) Owner().SetActive(true);
}

void QuibView::OnShow() {
  if (_visible) return;
  _visible = true;
  for (const auto& viewModel : _vmList) {
    if (viewModel && !Context.IsNone()) viewModel->SetData(Context);
    if (viewModel) viewModel->OnShow();
  }
}

void QuibView::OnHide() {
  if (!_visible) return;
  _visible = false;
  for (const auto& viewModel : _vmList) {
    if (viewModel) viewModel->OnHide();
  }
}

void QuibView::OnTransition() {
  for (const auto& viewModel : _vmList) {
    if (viewModel && !Context.IsNone()) viewModel->ResetData(Context);
    if (viewModel) viewModel->OnTransition();
  }
}

void QuibView::LateBind(const Engine::Any& context, bool canSetData) {
  if (canSetData && !context.IsNone()) {
    for (const auto& viewModel : _vmList) {
      if (viewModel) viewModel->SetData(context);
    }
  }
  BindManager();
}

}  // namespace Quib
