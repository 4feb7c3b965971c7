#include "source/Common/Components/GrowWithRows.h"

#include <algorithm>

namespace Quib {

DESCRIBE(GrowWithRows, Engine::UiComponent, _list, _least);

void GrowWithRows::HandleCreation() { _maxHeight = GetRect().Size().Y; }

void GrowWithRows::HandleLateFrame() {
  if (!_list || !_list->Content) return;
  const float height = GetRect().Size().Y;
  const float around = height - _list->GetRect().Size().Y;
  const float needed = std::clamp(_list->Content->Size().Y + around, std::min(_least, _maxHeight), _maxHeight);
  if (needed != height) GetRect().SetSize(1, needed);
}

}  // namespace Quib
