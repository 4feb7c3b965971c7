#include "source/Common/Components/SetUITextMaxRectAfterLength.h"

#include <algorithm>

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(SetUITextMaxRectAfterLength, Engine::UiComponent, MaxWidth, MaxHeight, BorderWidth, BorderHeight);

void SetUITextMaxRectAfterLength::UpdateTextSize() {
  Engine::Ref<Engine::Label> text = Owner().Find<Engine::Label>();
  if (!text) return;
  Engine::UiRect& rect = GetRect();
  Engine::Vector2 size = rect.Size(), needed = text->PreferredSize();
  if (MaxWidth > 0) size.X = std::min(needed.X, MaxWidth);
  if (MaxHeight > 0) size.Y = std::min(needed.Y, MaxHeight);
  if (Engine::Ref<Engine::LayoutElement> element = Owner().Find<Engine::LayoutElement>()) {
    element->Preferred = size + Engine::Vector2{BorderWidth, BorderHeight};
  } else {
    rect.SetSize(0, size.X);
    rect.SetSize(1, size.Y);
  }
}

}  // namespace Quib
