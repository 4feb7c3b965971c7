#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// Place, size and order of what stands on their own object. Vectors may have two or three parts.

// The local position, but for the axes that are left alone.
class RectFilteredLocalPositionBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  bool _ignoreX = false, _ignoreY = false, _ignoreZ = false;
  DESCRIBED(RectFilteredLocalPositionBinding)
};

// The size, as a share of the area between the anchors.
class RectNormalizedSizeDeltaBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  static Engine::Rect GetAnchorPoints(const Engine::UiRect& rect);  // that area, relative to the pivot

 private:
  bool _updateX = false, _updateY = false;
  DESCRIBED(RectNormalizedSizeDeltaBinding)
};

// Which renderers of a layer lie on top.
class RendererOrderInLayerBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(RendererOrderInLayerBinding)
};

}  // namespace Quib
