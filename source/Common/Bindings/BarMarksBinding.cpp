#include "source/Common/Bindings/BarMarksBinding.h"

#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(BarMarksBinding, Binding, _mark, _mostParts);

void BarMarksBinding::SetValue(const Engine::Any& value) {
  for (const auto& mark : _marks) {
    if (mark) Engine::Destroy(*mark);
  }
  _marks.clear();
  const auto partCount = std::lround(value.ToNumber() * (value.Is<int32_t>() ? 1 : 255));
  if (partCount > _mostParts) return;
  for (int32_t i = 1; i < partCount; ++i) {
    auto& mark = Engine::Copy(*_mark, Owner());
    const float place = float(i) / float(partCount);
    auto& rect = *mark.Find<Engine::UiRect>();
    rect.AnchorMin = {place, 0};
    rect.AnchorMax = {place, 1};
    mark.SetActive(true);
    _marks.push_back(mark);
  }
}

}  // namespace Quib
