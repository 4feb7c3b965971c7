#include "source/Game/Screens/DetectOnClickOutside.h"

#include <algorithm>

namespace Quib {

DESCRIBE(DetectOnClickOutside, Engine::UiComponent, OnClickOutside);

void DetectOnClickOutside::HandleEnable() {
  if (auto events = Engine::EventSystem::Current()) events->Select(Owner());
}

void DetectOnClickOutside::HandleFrame() {
  auto touches = Engine::Input::Touches();
  if (touches.size() > MAX_TOUCHES) touches.resize(MAX_TOUCHES);
  const bool isOutside = std::ranges::any_of(touches, [this](const Engine::Touch& touch) {
    return touch.Phase == Engine::TouchPhase::Began && !GetRect().Contains(touch.Position);
  });
  if (isOutside) OnClickOutside.Raise();
}

}  // namespace Quib
