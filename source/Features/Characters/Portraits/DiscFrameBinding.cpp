#include "source/Features/Characters/Portraits/DiscFrameBinding.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/Indexed2DValue.h"

namespace Quib {

DESCRIBE(DiscFrameBinding, Binding, _shapes, _colors);

void DiscFrameBinding::HandleCreation() {
  Binding::HandleCreation();
  _image = Owner().Find<Engine::Image>();
}

template <class T>
static const T& EntryOrLast(const std::vector<T>& entries, int32_t index) {
  return entries[size_t(std::clamp(index, 0, int32_t(entries.size()) - 1))];
}

void DiscFrameBinding::SetValue(const Engine::Any& value) {
  if (!_image) return;
  const auto* look = value.As<Indexed2DValue>();
  const auto [rarity, evolution] = look ? *look : Indexed2DValue();
  if (!_shapes.empty()) _image->Sprite = EntryOrLast(_shapes, evolution - 1);
  if (!_colors.empty()) _image->Color = EntryOrLast(_colors, rarity);
}

}  // namespace Quib
