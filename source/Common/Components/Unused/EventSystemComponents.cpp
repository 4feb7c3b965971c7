/*
 * Keeps the first event system's object across scenes, and sets a drag threshold in pixels from a
 * length in millimetres.
 */
#include "source/Common/Components/Unused/EventSystemComponents.h"

#include <cmath>

#include "engine/device/Device.h"

namespace Quib {

DESCRIBE(EventSystemSingleton, Engine::Component);
DESCRIBE(UIPhysicalSizeBasedDragThreshold, Engine::Component, FallbackDpi, DragThresholdInMm);

static Engine::Ref<Engine::SceneObject> _gameObjectInstance;

void EventSystemSingleton::HandleCreation() {
  if (_gameObjectInstance) {
    Engine::Destroy(Owner());
    return;
  }
  _gameObjectInstance = Owner();
  Engine::KeepAcrossScenes(Owner());
  // Only the component goes; its object stays.
  Engine::Destroy(*this);
}

static constexpr float _mmToIn = 0.0393701f;

void UIPhysicalSizeBasedDragThreshold::HandleCreation() {
  const float dpi = Engine::Device().ScreenDpi > 0 ? Engine::Device().ScreenDpi : float(FallbackDpi);
  if (auto events = Owner().Find<Engine::EventSystem>()) {
    // At 270 dpi, 0.5 mm is about 5.3 pixels, rounded up to 6.
    events->DragThreshold = int32_t(std::ceil(dpi * DragThresholdInMm * _mmToIn));
  }
}

}  // namespace Quib
