#pragma once

#include <string>

#include "source/Common/ViewModels/SimpleTextViewModel.h"

namespace Quib {

// An element that is no more than a text or a number.
class NumberTextViewModel : public SimpleTextViewModel {
 public:
  std::string Format = "00.00";

  void SetData(const Engine::Any& data) override;
  DESCRIBED(NumberTextViewModel)
};

}  // namespace Quib
