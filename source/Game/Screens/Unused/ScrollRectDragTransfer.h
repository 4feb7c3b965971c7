#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// For a list inside another one: passes on the drags that are meant for the outer list.
class ScrollRectDragTransfer : public Engine::Component,
                               public Engine::IBeginDragHandler,
                               public Engine::IDragHandler,
                               public Engine::IEndDragHandler {
 public:
  Engine::Ref<Engine::ScrollView> Parent;
  bool TransferHorizontal = false, TransferVertical = false;

  void HandleBeginDrag(Engine::PointerEvent& event) override;
  void HandleDrag(Engine::PointerEvent& event) override;
  void HandleEndDrag(Engine::PointerEvent& event) override;
  DESCRIBED(ScrollRectDragTransfer)
};

}  // namespace Quib
