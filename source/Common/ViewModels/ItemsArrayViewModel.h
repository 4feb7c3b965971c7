#pragma once

#include <algorithm>
#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Shows a list with the view models that the screen contains, such as the places of a podium. Superfluous elements are
// ignored, and superfluous view models don't change. A derived class describes _viewModels.
template <class TItemViewModel, class TItemData>
class ItemsArrayViewModel : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override {  // an empty list changes nothing
    const auto* items = data.As<std::vector<TItemData>>();
    if (!items || items->empty()) return;
    for (size_t i = 0; i < std::min(items->size(), _viewModels.size()); ++i) {
      if (_viewModels[i]) _viewModels[i]->SetData((*items)[i]);
    }
    ViewModel::SetData(data);
  }

 protected:
  std::vector<Engine::Ref<TItemViewModel>> _viewModels;
};

}  // namespace Quib
