#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A view model that is initialised once, when it first gets data or is shown, after the base class has handled that.
class InitializableViewModel : public ViewModel {
 public:
  void OnShow() override;
  void SetData(const Engine::Any& data) override;
  virtual void Initialize() {}

 protected:
  void CheckInitialized();

 private:
  bool _initialized = false;
  DESCRIBED(InitializableViewModel)
};

}  // namespace Quib
