#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// A window that is as high as the rows of its list need, up to the height that the scene gives it: one row doesn't hang
// over an empty wall. The list must tell how long its rows are, whatever the window ("_listMinimumSize": "Content").
class GrowWithRows : public Engine::UiComponent {
 public:
  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::ScrollView> _list;  // stretched with the window
  float _least = 0, _most = 0;
  DESCRIBED(GrowWithRows)
};

}  // namespace Quib
