#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// Takes clicks, and in this game does nothing with them.
class PandrelClickNotifier : public Engine::Component, public Engine::IClickHandler {
 public:
  bool AddNotifierToChildren = false;
  void HandleClick(Engine::PointerEvent& event) override { OnPointerClick(event); }
  void OnPointerClick(const Engine::PointerEvent&) {}
  DESCRIBED(PandrelClickNotifier)
};

}  // namespace Quib
