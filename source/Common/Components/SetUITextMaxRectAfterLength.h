#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Makes the rectangle of a text as large as the text needs, up to a limit. A limit of 0 leaves that side as it is.
class SetUITextMaxRectAfterLength : public Engine::UiComponent {
 public:
  float MaxWidth = 0, MaxHeight = 0;
  float BorderWidth = 0, BorderHeight = 0;  // beside the text, for a LayoutElement

  void UpdateTextSize();  // for whoever has changed the text
  DESCRIBED(SetUITextMaxRectAfterLength)
};

}  // namespace Quib
