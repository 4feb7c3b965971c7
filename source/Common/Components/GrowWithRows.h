#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// Makes a window as high as the rows of its list, up to the height in the scene, so that one row doesn't leave a large
// empty window. The list must report the length of its rows, whatever the window's size ("_listMinimumSize":
// "Content").
class GrowWithRows : public Engine::UiComponent {
 public:
  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::ScrollView> _list;  // resized with the window
  float _least = 0, _maxHeight = 0;
  DESCRIBED(GrowWithRows)
};

}  // namespace Quib
