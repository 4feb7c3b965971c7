#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Shows a T: the element of a list, or the context of a popup. _data is null if there is none, or if it isn't a T.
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
