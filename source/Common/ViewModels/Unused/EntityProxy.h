#pragma once

#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Passes its data, and that it is shown and hidden, on to several view models, and does nothing of its own.
class EntityProxy : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  std::vector<Engine::Ref<ViewModel>> _entityViewModels;
  DESCRIBED(EntityProxy)
};

}  // namespace Quib
