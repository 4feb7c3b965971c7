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

// An element that is no more than a text or a number.
class NumberTextViewModel : public SimpleTextViewModel {
 public:
  std::string Format = "00.00";

  void SetData(const Engine::Any& data) override;
  DESCRIBED(NumberTextViewModel)
};

}  // namespace Quib
