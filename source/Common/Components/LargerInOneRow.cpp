#include "source/Common/Components/LargerInOneRow.h"

#include <algorithm>

#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

DESCRIBE(LargerInOneRow, Engine::UiComponent, _card, _window);

void LargerInOneRow::HandleCreation() {
  _list = Owner().Find<RecyclerListBinding>();
  _authored = GetRect().SizeDelta;
}

void LargerInOneRow::HandleDisable() {
  LeaveOut(0);
  _leftOut.reset();
}

void LargerInOneRow::LeaveOut(float height) {
  if (_window) _window->SizeDelta.Y += _leftOut.value_or(0) - height;
  _leftOut = height;
}

void LargerInOneRow::HandleLateFrame() {
  const auto count = _list ? float(_list->GetElementsCount()) : 0;
  if (count == 0) return;
  Engine::UiRect& rect = GetRect();
  Engine::Vector2 place = rect.Size() - rect.SizeDelta + _authored;
  if (_window) place.Y = _height = _height > 0 ? _height : place.Y;
  Engine::Vector2 size = place;
  float scale = 1;
  if (_card.X * count <= place.X) {
    const float row = _card.X * count + _card.X / 10;  // with its edges
    scale = std::max(std::min(place.X / row, place.Y / _card.Y), 1.0f);
    size = {std::min(row, place.X), std::min(_card.Y, place.Y)};
  }
  if (_window) {
    const float free = place.Y - size.Y * scale;
    LeaveOut(std::min(_leftOut.value_or(free), free));
    place.Y -= *_leftOut;
  }
  rect.SizeDelta = _authored - place + size;
  if (Owner().LocalScale().X != scale) Owner().SetLocalScale({scale, scale, 1});
}

}  // namespace Quib
