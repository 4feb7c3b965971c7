/*
 * Works out how far the screen's aspect ratio lies on the way from 16:9 to 4:3 and shifts the
 * camera's X by that share.
 */
#include "source/Features/Home/Unused/CityBuilderUtils.h"

#include "engine/device/Device.h"
#include "source/Common/Util/MathUtils.h"

namespace Quib {

static constexpr float _maxXOffsetAdjust = -0.57f;
static constexpr float _aspectRatio16By9 = 16.0f / 9;
static constexpr float _aspectRatio4By3 = 4.0f / 3;

Engine::Vector2 CityBuilderUtils::AppendAspectRatioDependentCameraOffset(Engine::Vector2 position) {
  float aspect = float(Engine::Device().ScreenWidth) / float(Engine::Device().ScreenHeight);
  // At 3:2 this is (1.5 - 1.778) / (1.333 - 1.778) = 0.625, so X moves by about -0.356.
  float narrowness = MathUtils::InverseLerpUnclamped(_aspectRatio16By9, _aspectRatio4By3, aspect);
  position.X += Engine::Lerp(0.0f, _maxXOffsetAdjust, narrowness);
  return position;
}

}  // namespace Quib
