#pragma once

namespace Engine {
struct UiRect;
}

namespace Quib {

// Moves a balloon to the left or right until it lies within the area, such as the screen.
void KeepInside(Engine::UiRect& balloon, const Engine::UiRect& area);

}  // namespace Quib
