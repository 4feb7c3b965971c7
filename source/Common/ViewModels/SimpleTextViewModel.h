#pragma once

#include <string>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// An element that is no more than a text.
class SimpleTextViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Text;

  void OnShow() override;
  void SetData(const Engine::Any& data) override;  // a text; anything else: none

 private:
  std::string _text;
  DESCRIBED(SimpleTextViewModel)
};

}  // namespace Quib
