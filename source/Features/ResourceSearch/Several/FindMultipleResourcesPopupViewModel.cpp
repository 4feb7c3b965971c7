#include "source/Features/ResourceSearch/Several/FindMultipleResourcesPopupViewModel.h"

#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(FindMultipleResourcesPopupViewModel, InitializableViewModel, FindResourceItems, ItemsAmount, CanScroll,
         ClosePopup);

static constexpr int32_t _visibleRows = 3;

void FindMultipleResourcesPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  FindResourceItems = _data->FindResourceItems;
  ItemsAmount = int32_t(_data->FindResourceItems.size());
  CanScroll = ItemsAmount > _visibleRows;
}

void FindMultipleResourcesPopupViewModel::ResetData(const Engine::Any& data) {
  if (!data.As<FindMultipleResourcesPopupContext>()) return;
  SetData(data);
  OnShow();
}

void FindMultipleResourcesPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

}  // namespace Quib
