#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace Quib {

struct ScrollRectResetMessage;

// Makes the content of a sideways list at least as wide as its view, so that few elements stand where the alignment
// says, on a screen of any shape.
class ScrollRectFiller : public Engine::LayoutElement {
 public:
  Engine::LayoutSize SizeAlong(int32_t axis) const override;
  DESCRIBED(ScrollRectFiller)
};

// Brings the scroll view on its object back to its start: for a ScrollRectResetMessage, when it is switched off while
// the object stays, and, if so authored, when it is enabled.
class ScrollRectReset : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMessage(const ScrollRectResetMessage& message);
  Engine::Routine EnableScrolling(bool isEnabled);  // in the next frame
  void Reset();

  bool _listenScrollRectResetMessage = true, _forceResetOnEnable = false;
  Engine::Ref<Engine::ScrollView> _scrollRect;
  DESCRIBED(ScrollRectReset)
};

}  // namespace Quib
