#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Shows a T: the element of a list, or the context of a popup. None, or something else: _data is null.
template <class T>
class ViewModelOf : public InitializableViewModel {
 public:
  void SetData(const Engine::Any& data) override {
    _data = data.TryShare<T>();
    InitializableViewModel::SetData(data);
  }

 protected:
  std::shared_ptr<T> _data;
};

}  // namespace Quib
