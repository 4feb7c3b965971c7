#pragma once

#include <optional>
#include <vector>

#include "engine/render/Camera.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// Makes a rectangle narrower on very wide screens.
class AspectRatioFixer : public Engine::Component {
 public:
  Engine::Ref<Engine::Camera> TargetCamera;
  float Margin = 0;  // of its authored width
  float AspectRatioToChangeBorders = 2.6f;
  Engine::Ref<Engine::UiRect> TargetRectToFix;

  void HandleEnable() override { FixBorders(); }
  void SetCamera(const Engine::Ref<Engine::Camera>& camera);

 private:
  void FixBorders();

  std::optional<float> _authoredWidth;
  DESCRIBED(AspectRatioFixer)
};

struct RatioXScale {
  float Ratio = 0, UniformScale = 0;
  Engine::Vector3 GetScale() const { return {UniformScale, UniformScale, UniformScale}; }
  RECORD(RatioXScale)
};

// The scale of its object on screens that are so many whole times as wide as high. The last entry that fits holds.
class ChangeScaleDependingOnAspectRatio : public Engine::Component {
 public:
  void HandleEnable() override { DoScaling(); }
  void DoScaling();

 private:
  std::vector<RatioXScale> _ratioXScaleList;
  DESCRIBED(ChangeScaleDependingOnAspectRatio)
};

}  // namespace Quib
