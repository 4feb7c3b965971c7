#include "source/Common/ViewModels/Unused/EntityProxy.h"

namespace Quib {

DESCRIBE(EntityProxy, ViewModel, _entityViewModels);

void EntityProxy::SetData(const Engine::Any& data) {
  for (const auto& viewModel : _entityViewModels) {
    if (viewModel) viewModel->SetData(data);
  }
}

void EntityProxy::OnShow() {
  for (const auto& viewModel : _entityViewModels) {
    if (viewModel) viewModel->OnShow();
  }
}

void EntityProxy::OnHide() {
  for (const auto& viewModel : _entityViewModels) {
    if (viewModel) viewModel->OnHide();
  }
}

}  // namespace Quib
