#pragma once

namespace Engine {
struct Component;
}

namespace Quib {

// Closes the popup that contains `part`, but never another popup that may have replaced it.
void ClosePopup(const Engine::Component& part);

}  // namespace Quib
