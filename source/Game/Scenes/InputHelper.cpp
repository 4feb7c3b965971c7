#include "source/Game/Scenes/InputHelper.h"

namespace Quib {

std::vector<InputHelper::TouchData> InputHelper::GetTouchData(int32_t maximumAllowedTouches) {
  std::vector<TouchData> touches = Engine::Input::Touches();
  if (maximumAllowedTouches >= 0 && touches.size() > size_t(maximumAllowedTouches)) {
    touches.resize(size_t(maximumAllowedTouches));
  }
  return touches;
}

int32_t InputHelper::CleanUp(std::vector<TouchData>& touches, int32_t currentTouchCount) {
  if (currentTouchCount <= 1 || touches.size() < 2 || touches[1].Phase == Engine::TouchPhase::Ended) return 1;
  touches[1].Phase = Engine::TouchPhase::Ended;
  return currentTouchCount;
}

}  // namespace Quib
