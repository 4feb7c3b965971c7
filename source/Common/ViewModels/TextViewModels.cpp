#include "source/Common/ViewModels/TextViewModels.h"

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(SimpleTextViewModel, ViewModel, Text, _text);
DESCRIBE(NumberTextViewModel, SimpleTextViewModel, Format);

void SimpleTextViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _text = data.Is<std::string>() ? data.ToText() : "";
}

void SimpleTextViewModel::OnShow() {
  ViewModel::OnShow();
  Text = _text;
}

void NumberTextViewModel::SetData(const Engine::Any& data) {
  const bool isNumber = data.Is<int32_t>() || data.Is<float>();
  SimpleTextViewModel::SetData(isNumber ? Engine::Any(Engine::FormatValue(data, Format)) : data);
}

}  // namespace Quib
