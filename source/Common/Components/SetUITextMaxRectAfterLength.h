#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Makes a rectangle as large as what stands beside it needs, up to a limit. A limit of 0 leaves that side as it is.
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
  void UpdateTextSize();  // for whoever has changed the text
  DESCRIBED(SetUITextMaxRectAfterLength)
};

}  // namespace Quib
