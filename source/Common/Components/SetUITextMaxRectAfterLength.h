#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Makes a rectangle as large as the content of its object, up to a limit. With a limit of 0, that side doesn't change.
class CappedRect : public Engine::UiComponent {
 public:
  float MaxWidth = 0, MaxHeight = 0;
  float BorderWidth = 0, BorderHeight = 0;  // beside it, for a LayoutElement

 protected:
  void FitTo(Engine::Vector2 needed);
  DESCRIBED(CappedRect)
};

class SetUITextMaxRectAfterLength : public CappedRect {
 public:
  void UpdateTextSize();  // call it after changing the text
  DESCRIBED(SetUITextMaxRectAfterLength)
};

}  // namespace Quib
