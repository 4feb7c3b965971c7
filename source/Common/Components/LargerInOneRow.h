#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

class RecyclerListBinding;

// Shows the cards of a list as large as its place allows while all of them stand in one row, in the middle of it: a few
// would look lost in a corner. The list's pivot is its middle.
class LargerInOneRow : public Engine::UiComponent {
 public:
  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  Engine::Ref<RecyclerListBinding> _list;  // on its object
  Engine::Vector2 _card{100, 100};  // the width of one with the gap behind it, the height of a row with the edges
  Engine::Vector2 _authored;        // the list's SizeDelta
  DESCRIBED(LargerInOneRow)
};

}  // namespace Quib
