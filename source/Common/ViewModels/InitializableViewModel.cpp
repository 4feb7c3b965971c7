#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

DESCRIBE(InitializableViewModel, ViewModel);

void InitializableViewModel::OnShow() {
  ViewModel::OnShow();
  CheckInitialized();
}

void InitializableViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  CheckInitialized();
}

void InitializableViewModel::CheckInitialized() {
  if (_initialized) return;
  Initialize();
  _initialized = true;
}

}  // namespace Quib
