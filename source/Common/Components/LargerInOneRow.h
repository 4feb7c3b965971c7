#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

class RecyclerListBinding;

// Enlarges the cards of a list as far as possible while all of them fit in one row, and centres them, because a few
// small cards would look lost in a corner. The list's pivot is its middle. If a window is set, it becomes lower when it
// doesn't need its height. While it is open it only grows, so that it doesn't jump with each filter.
class LargerInOneRow : public Engine::UiComponent {
 public:
  void HandleCreation() override;
  void HandleDisable() override;
  void HandleLateFrame() override;

 private:
  void LeaveOut(float height);

  Engine::Ref<RecyclerListBinding> _list;  // on its object
  Engine::Vector2 _card{100, 100};         // the width of a card with its gap, and the height of a row with its edges
  Engine::Ref<Engine::UiRect> _window;
  Engine::Vector2 _authored;      // the list's SizeDelta
  float _height = 0;              // of its place in the whole window, which the layout follows a frame later
  std::optional<float> _leftOut;  // of the window's height
  DESCRIBED(LargerInOneRow)
};

}  // namespace Quib
