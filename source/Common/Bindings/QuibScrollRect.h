#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// A scroll view that reports when the player begins and ends a drag.
class QuibScrollRect : public Engine::ScrollView {
 public:
  Engine::Event<> OnBeginDragCallback, OnEndDragCallback;  // before the events of the data
  Engine::AuthoredEvent<> OnBeginDragEngineEvent, OnEndDragEngineEvent;

  void HandleBeginDrag(Engine::PointerEvent& event) override;
  void HandleEndDrag(Engine::PointerEvent& event) override;
  DESCRIBED(QuibScrollRect)
};

}  // namespace Quib
