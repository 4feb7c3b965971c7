/*
 * Adapts objects to the shape of the screen: one component takes a margin off a rectangle's width,
 * the other picks a scale from a list.
 */
#include "source/Common/Components/Unused/WideScreenFitters.h"

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(AspectRatioFixer, Engine::Component, TargetCamera, Margin, AspectRatioToChangeBorders, TargetRectToFix);
DESCRIBE(RatioXScale, void, Ratio, UniformScale);
DESCRIBE(ChangeScaleDependingOnAspectRatio, Engine::Component, _ratioXScaleList);

void AspectRatioFixer::SetCamera(const Engine::Ref<Engine::Camera>& camera) {
  TargetCamera = camera;
  FixBorders();
}

void AspectRatioFixer::FixBorders() {
  if (!TargetCamera || !TargetRectToFix) return;
  float& width = TargetRectToFix->SizeDelta.X;
  // Kept from the first run, so that the margin doesn't add up: 1000 with a margin of 100 gives
  // 900 at each call, and 1000 again below the limit.
  if (!_authoredWidth) _authoredWidth = width;
  width = *_authoredWidth - (TargetCamera->Aspect() >= AspectRatioToChangeBorders ? Margin : 0);
}

void ChangeScaleDependingOnAspectRatio::DoScaling() {
  const auto& device = Engine::Device();
  // Integer division drops the fraction: 2340 by 1080 counts as 2. A height of 0 is taken as 1.
  const int32_t screen = device.ScreenWidth / std::max(device.ScreenHeight, 1);
  for (const RatioXScale& entry : _ratioXScaleList) {
    if (screen == Engine::RoundEven(entry.Ratio)) Owner().SetLocalScale(entry.GetScale());
  }
}

}  // namespace Quib
