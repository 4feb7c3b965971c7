#pragma once

#include <string>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// An element that consists only of a text.
class SimpleTextViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Text;

  void OnShow() override;
  void SetData(const Engine::Any& data) override;  // any value but a text shows nothing

 private:
  std::string _text;
  DESCRIBED(SimpleTextViewModel)
};

}  // namespace Quib
