#include "source/Common/Components/SetUITextMaxRectAfterLength.h"

#include <algorithm>

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(CappedRect, Engine::UiComponent, MaxWidth, MaxHeight, BorderWidth, BorderHeight);
DESCRIBE(SetUITextMaxRectAfterLength, CappedRect);

void CappedRect::FitTo(Engine::Vector2 needed) {
  Engine::UiRect& rect = GetRect();
  Engine::Vector2 size = rect.Size();
  if (MaxWidth > 0) size.X = std::min(needed.X, MaxWidth);
  if (MaxHeight > 0) size.Y = std::min(needed.Y, MaxHeight);
  if (Engine::Ref<Engine::LayoutElement> element = Owner().Find<Engine::LayoutElement>()) {
    element->Preferred = size + Engine::Vector2{BorderWidth, BorderHeight};
  } else {
    rect.SetSize(0, size.X);
    rect.SetSize(1, size.Y);
  }
}

void SetUITextMaxRectAfterLength::UpdateTextSize() {
  if (auto text = Owner().Find<Engine::Label>()) FitTo(text->PreferredSize());
}

}  // namespace Quib
