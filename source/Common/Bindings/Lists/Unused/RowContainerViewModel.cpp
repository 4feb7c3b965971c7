#include "source/Common/Bindings/Lists/Unused/RowContainerViewModel.h"

#include <algorithm>

namespace Quib {

DESCRIBE(RowContainerViewModelBase, ViewModel, _items);

void RowContainerViewModelBase::SetData(const Engine::Any& data) {
  _dataList = IsDataList(data) ? data : Engine::Any();
  if (!CheckCollections()) return;
  for (size_t i = 0; i < _items.size(); ++i) _items[i]->SetData(_dataList[i]);  // none for those left over
}

void RowContainerViewModelBase::HandleEnable() {
  ViewModel::HandleEnable();
  if (CheckCollections()) StartRoutine(WaitOneFrameAndShow());
}

Engine::Routine RowContainerViewModelBase::WaitOneFrameAndShow() {
  co_await Engine::NextFrame();
  for (size_t i = 0; i < std::min(_dataList.Count(), _items.size()); ++i) {
    _items[i]->Owner().SetActive(true);
    _items[i]->OnShow();
  }
}

void RowContainerViewModelBase::HandleDisable() {
  ViewModel::HandleDisable();
  if (!CheckCollections()) return;
  for (const auto& item : _items) {
    if (!item) continue;  // it goes with the screen
    item->OnHide();
    item->Owner().SetActive(false);
  }
}

}  // namespace Quib
