#include "source/Common/ViewModels/SimpleTextViewModel.h"

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(SimpleTextViewModel, ViewModel, Text, _text);

void SimpleTextViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _text = data.Is<std::string>() ? data.ToText() : "";
}

void SimpleTextViewModel::OnShow() {
  ViewModel::OnShow();
  Text = _text;
}

}  // namespace Quib
