#pragma once

namespace Engine {
struct Component;
}

namespace Quib {

// Closes the state in which the popup shows that this is a part of, and no other one that may have come in its place.
void ClosePopup(const Engine::Component& part);

}  // namespace Quib
