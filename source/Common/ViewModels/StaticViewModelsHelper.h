#pragma once

#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Quib {

class ViewModel;

// The view models that a screen contains from the start, such as a row of reward slots. Indices must be below Size.
struct StaticViewModelsHelper {
  std::vector<Engine::Ref<ViewModel>> _viewModelArray;

  int32_t Size() const { return int32_t(_viewModelArray.size()); }
  void SetData(const Engine::Any& data, bool onShow) const;  // the same data for all
  // Each view model gets one item, and superfluous view models are deactivated. Does nothing if there are more items
  // than view models.
  void SetData(const std::vector<Engine::Any>& items, bool onShow) const;
  template <class T>
  void SetData(const std::vector<T>& items, bool onShow) const {
    SetData(std::vector<Engine::Any>(items.begin(), items.end()), onShow);
  }
  void OnShow() const;
  void OnHide() const;
  void SetItemData(int32_t index, const Engine::Any& data) const;
  void SetActive(int32_t index, bool active) const;
  void CallOnHide(int32_t index) const;
  void DeactivateAll() const;
  RECORD(StaticViewModelsHelper)
};

}  // namespace Quib
