#include "source/Common/ViewModels/StaticViewModelsHelper.h"

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(StaticViewModelsHelper, void, _viewModelArray);

static void Fill(ViewModel& viewModel, const Engine::Any& data, bool onShow) {
  viewModel.SetData(data);
  viewModel.Owner().SetActive(true);
  if (onShow) viewModel.OnShow();
}

void StaticViewModelsHelper::SetData(const Engine::Any& data, bool onShow) const {
  for (const auto& viewModel : _viewModelArray) Fill(*viewModel, data, onShow);
}

void StaticViewModelsHelper::SetData(const std::vector<Engine::Any>& items, bool onShow) const {
  if (items.size() > _viewModelArray.size()) return;
  for (size_t i = 0; i < _viewModelArray.size(); ++i) {
    if (i < items.size()) {
      Fill(*_viewModelArray[i], items[i], onShow);
    } else {
      _viewModelArray[i]->Owner().SetActive(false);
    }
  }
}

void StaticViewModelsHelper::OnShow() const {
  for (const auto& viewModel : _viewModelArray) viewModel->OnShow();
}

void StaticViewModelsHelper::OnHide() const {
  for (const auto& viewModel : _viewModelArray) viewModel->OnHide();
}

void StaticViewModelsHelper::SetItemData(int32_t index, const Engine::Any& data) const {
  SetActive(index, true);
  _viewModelArray.at(size_t(index))->SetData(data);
  _viewModelArray.at(size_t(index))->OnShow();
}

void StaticViewModelsHelper::SetActive(int32_t index, bool active) const {
  _viewModelArray.at(size_t(index))->Owner().SetActive(active);
}

void StaticViewModelsHelper::CallOnHide(int32_t index) const { _viewModelArray.at(size_t(index))->OnHide(); }

void StaticViewModelsHelper::DeactivateAll() const {
  for (const auto& viewModel : _viewModelArray) viewModel->Owner().SetActive(false);
}

}  // namespace Quib
