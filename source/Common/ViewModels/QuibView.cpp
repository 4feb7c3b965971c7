#include "source/Common/ViewModels/QuibView.h"

#include "framework/UI/CallSequence.h"
#include "source/Common/ViewModels/ViewModel.h"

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

// A view model that fails doesn't affect the others of the screen.
template <class F>
void QuibView::ForEachViewModel(F visit) {
  const auto viewModels = _vmList;
  Morvent::CallSequence::Run(viewModels.size(), [&](size_t i) {
    if (!viewModels[i]) return;
    Engine::FrameClock::Guard("A part of the screen " + Owner().Name + " failed", [&] { visit(viewModels[i]); });
  });
}

void QuibView::OnShow() {
  if (std::exchange(_visible, true)) return;
  ForEachViewModel([this](const auto& viewModel) {
    if (!Context.IsNone()) viewModel->SetData(Context);
    if (viewModel && _visible) viewModel->OnShow();  // its data may have opened another screen
  });
}

void QuibView::OnHide() {
  if (!std::exchange(_visible, false)) return;
  ForEachViewModel([](const auto& viewModel) { viewModel->OnHide(); });
}

void QuibView::OnTransition() {
  ForEachViewModel([this](const auto& viewModel) {
    if (!Context.IsNone()) viewModel->ResetData(Context);
    if (viewModel) viewModel->OnTransition();
  });
}

void QuibView::LateBind(const Engine::Any& context, bool canSetData) {
  if (canSetData && !context.IsNone()) {
    ForEachViewModel([&context](const auto& viewModel) { viewModel->SetData(context); });
  }
  BindManager();
}

}  // namespace Quib
