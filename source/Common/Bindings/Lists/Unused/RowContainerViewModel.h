#pragma once

#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A row of a list that shows several entries at once, each with a view model of its own. They appear one frame after
// the row.
class RowContainerViewModelBase : public ViewModel {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetData(const Engine::Any& data) override;  // a list with at most as many entries as there are items

 protected:
  virtual bool IsDataList(const Engine::Any& data) const = 0;

 private:
  bool CheckCollections() const { return !_items.empty() && _dataList.Count() > 0; }
  Engine::Routine WaitOneFrameAndShow();

  std::vector<Engine::Ref<ViewModel>> _items;
  Engine::Any _dataList;
  DESCRIBED(RowContainerViewModelBase)
};

template <class TData>
class RowContainerViewModel : public RowContainerViewModelBase {
 protected:
  bool IsDataList(const Engine::Any& data) const override { return data.Is<std::vector<TData>>(); }
};

}  // namespace Quib
