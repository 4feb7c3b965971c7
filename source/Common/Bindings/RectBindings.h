#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

ENUM(EPivotAxis, None = 0, X = 1, Y = 2);
ENUM(ERectTransformProperty, AnchorMin = 0, AnchorMax = 1, SizeDelta = 2, LocalScale = 3);
ENUM(EInputType, XValue = 0, YValue = 1, ZValue = 2, Vector = 3);

// Place and size of their own object. Vectors may have two or three parts.

// The local position; the whole interface is placed at once.
class RectTransformLocalPositionBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(RectTransformLocalPositionBinding)
};

// The pivot: a vector, or a number for one axis.
class RectTransformPivotBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  EPivotAxis _floatPivotAxis = EPivotAxis::None;
  DESCRIBED(RectTransformPivotBinding)
};

// One property of the rectangle, or a single component of it.
class RectTransformResizerBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  void SetValue(Engine::Vector3 value);  // a flat property takes two parts
  Engine::Vector3 GetValue() const;

 private:
  void UpdateVector(const Engine::Any& value);
  void UpdateAxis(const Engine::Any& value);

  ERectTransformProperty _propertyToChange = ERectTransformProperty::AnchorMin;
  EInputType _inputType = EInputType::XValue;
  bool _relativeToStart = false;  // the value is a factor
  Engine::Ref<Engine::UiRect> _rectTransform;
  Engine::Vector3 _initialValue{1, 1, 1};
  DESCRIBED(RectTransformResizerBinding)
};

// The local scale, along the axes that are set. Any value but a 3D vector means a scale of 1.
class ScaleBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  bool _updateX = true, _updateY = true, _updateZ = true;
  DESCRIBED(ScaleBinding)
};

// Adds a number to the width that was authored.
class WidthAppendBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Vector2 _defaultSizeDelta;  // taken at the first value
  DESCRIBED(WidthAppendBinding)
};

}  // namespace Quib
