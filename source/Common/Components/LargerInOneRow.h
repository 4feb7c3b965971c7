#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

class RecyclerListBinding;

// Shows the cards of a list as large as its place allows while all of them stand in one row, in the middle of it: a few
// would look lost in a corner. The list's pivot is its middle. A window that is given leaves out the height that nobody
// needs; while it is open it only grows, so that it doesn't jump with each filter.
class LargerInOneRow : public Engine::UiComponent {
 public:
  void HandleCreation() override;
  void HandleDisable() override;
  void HandleLateFrame() override;

 private:
  void LeaveOut(float height);

  Engine::Ref<RecyclerListBinding> _list;  // on its object
  Engine::Vector2 _card{100, 100};  // the width of one with the gap behind it, the height of a row with the edges
  Engine::Ref<Engine::UiRect> _window;
  Engine::Vector2 _authored;      // the list's SizeDelta
  float _height = 0;              // of its place in the whole window, which the layout follows a frame later
  std::optional<float> _leftOut;  // of the window's height
  DESCRIBED(LargerInOneRow)
};

}  // namespace Quib
