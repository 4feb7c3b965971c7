#include "source/Features/AllianceWars/Camera/WarMapInputDetector.h"

#include "engine/device/Device.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"

namespace Quib {

DESCRIBE(WarMapInputDetector, Engine::Component, MapCamera, _touchConfig, _dragConfig, _enableTouchDetector,
         _enableDragDetector);

void WarMapInputDetector::HandleCreation() {
  if (const auto width = float(Engine::Device().ScreenWidth); width > 0) {
    _touchConfig.MaxDistance *= width;
    _dragConfig.MinDistance *= width;
  }
  _touchDetector.Initialize(_touchConfig, MapCamera);
  _dragDetector.Initialize(_dragConfig, MapCamera);
  _touchDetector.OnTouch.Add(Engine::Bind<&WarMapInputDetector::HandleTouch>(this));
  _dragDetector.OnDrag.Add(Engine::Bind<&WarMapInputDetector::HandleDrag>(this));
}

void WarMapInputDetector::HandleFrame() {
  if (_enableTouchDetector) _touchDetector.Update();
  if (_enableDragDetector) _dragDetector.Update();
}

// Otherwise a finger that is lifted while this is disabled would still count as pressed.
void WarMapInputDetector::HandleDisable() {
  _touchDetector.Cancel();
  _dragDetector.Cancel();
}

void WarMapInputDetector::HandleTouch(Engine::Vector2, const Engine::Ref<Engine::BoxCollider>& collider) {
  const auto node = collider ? collider->Owner().Find<IWarNode>() : nullptr;  // the tapped object may be gone by now
  if (node) OnTapNode.Raise(*node);
}

}  // namespace Quib
