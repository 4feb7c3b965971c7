#include "source/Common/Components/LargerInOneRow.h"

#include <algorithm>

#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

DESCRIBE(LargerInOneRow, Engine::UiComponent, _card);

void LargerInOneRow::HandleCreation() {
  _list = Owner().Find<RecyclerListBinding>();
  _authored = GetRect().SizeDelta;
}

void LargerInOneRow::HandleLateFrame() {
  const auto count = _list ? float(_list->GetElementsCount()) : 0;
  if (count == 0) return;
  Engine::UiRect& rect = GetRect();
  const Engine::Vector2 place = rect.Size() - rect.SizeDelta + _authored;
  Engine::Vector2 size = place;
  float scale = 1;
  if (_card.X * count <= place.X) {
    const float edges = _card.X / 10;
    scale = std::max(std::min(place.X / (_card.X * count + edges), place.Y / _card.Y), 1.0f);
    size = {place.X / scale, std::min(_card.Y, place.Y)};
  }
  rect.SizeDelta = _authored - place + size;
  if (Owner().LocalScale().X != scale) Owner().SetLocalScale({scale, scale, 1});
}

}  // namespace Quib
