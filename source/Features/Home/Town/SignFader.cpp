#include "source/Features/Home/Town/SignFader.h"

#include "engine/device/Device.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

DESCRIBE(SignFader, Engine::Component, _board, _columnWidth, _fadeDistance);

void SignFader::HandleLateFrame() {
  if (!HomeScreenCamera::Instance()) return;
  Owner().Require<Engine::CanvasGroup>().Alpha = std::clamp(1 + DistanceToFade() / _fadeDistance, 0.0f, 1.0f);
}

float SignFader::DistanceToFade() const {
  const auto camera = HomeScreenCamera::Instance()->GetCamera();
  const auto corners = _board->WorldCorners();
  const float left = camera->ToScreen(corners.front()).X, right = camera->ToScreen(corners.back()).X;
  const auto& device = Engine::Device();
  const float unit = std::min(float(device.ScreenWidth) / 1280, float(device.ScreenHeight) / 720);
  return std::min(left, float(device.ScreenWidth) - right) / unit - _columnWidth;
}

}  // namespace Quib
