#include "source/Common/Components/KeepInside.h"

#include "engine/ui/UiRect.h"

namespace Quib {

void KeepInside(Engine::UiRect& balloon, const Engine::UiRect& area) {
  const auto inner = balloon.WorldCorners(), outer = area.WorldCorners();
  const float beyondLeft = outer[0].X - inner[0].X, beyondRight = inner[2].X - outer[2].X;
  const float shift = beyondLeft > 0 ? beyondLeft : beyondRight > 0 ? -beyondRight : 0;
  if (shift != 0) balloon.Owner().SetPosition(balloon.Owner().Position() + Engine::Vector3{shift, 0, 0});
}

}  // namespace Quib
