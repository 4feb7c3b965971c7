#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace Quib {

struct ScrollRectResetMessage;

// Makes the content of a horizontal list at least as wide as its view. So a list of few elements is aligned correctly
// on a screen of any shape.
class ScrollRectFiller : public Engine::LayoutElement {
 public:
  Engine::LayoutSize SizeAlong(int32_t axis) const override;
  DESCRIBED(ScrollRectFiller)
};

// Scrolls the view on its object back to its start: after a ScrollRectResetMessage, when the component is disabled
// while its object stays active, and, if the scene says so, when it is enabled.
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
