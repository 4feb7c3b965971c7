#include "source/Common/ViewModels/Unused/TextViewModels.h"

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(NumberTextViewModel, SimpleTextViewModel, Format);

void NumberTextViewModel::SetData(const Engine::Any& data) {
  const bool isNumber = data.Is<int32_t>() || data.Is<float>();
  SimpleTextViewModel::SetData(isNumber ? Engine::Any(Engine::FormatValue(data, Format)) : data);
}

}  // namespace Quib
