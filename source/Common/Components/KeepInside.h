#pragma once

namespace Engine {
struct UiRect;
}

namespace Quib {

// Moves a balloon horizontally until it is inside the area, such as the screen.
void KeepInside(Engine::UiRect& balloon, const Engine::UiRect& area);

}  // namespace Quib
