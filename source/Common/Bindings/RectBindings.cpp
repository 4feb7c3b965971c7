#include "source/Common/Bindings/RectBindings.h"

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/VectorValue.h"

namespace Quib {

DESCRIBE(RectTransformLocalPositionBinding, Binding);
DESCRIBE(RectTransformPivotBinding, Binding, _floatPivotAxis);
DESCRIBE(RectTransformResizerBinding, Binding, _propertyToChange, _inputType, _relativeToStart);
DESCRIBE(ScaleBinding, Binding, _updateX, _updateY, _updateZ);
DESCRIBE(WidthAppendBinding, Binding);

void RectTransformLocalPositionBinding::SetValue(const Engine::Any& value) {
  const auto position = VectorValue(value);
  if (!position) return;
  Owner().SetLocalPosition(*position);
  Engine::LayoutNow();
}

void RectTransformPivotBinding::SetValue(const Engine::Any& value) {
  Engine::Vector2& pivot = Owner().Find<Engine::UiRect>()->Pivot;
  if (const auto vector = VectorValue(value)) {
    pivot = {vector->X, vector->Y};
  } else if (const auto* share = value.As<float>()) {
    if (_floatPivotAxis == EPivotAxis::X) pivot.X = *share;
    if (_floatPivotAxis == EPivotAxis::Y) pivot.Y = *share;
  }
}

void RectTransformResizerBinding::HandleCreation() {
  _rectTransform = Owner().Find<Engine::UiRect>();
  if (_relativeToStart) _initialValue = GetValue();
}

void RectTransformResizerBinding::SetValue(const Engine::Any& value) {
  if (_inputType == EInputType::Vector) {
    UpdateVector(value);
  } else {
    UpdateAxis(value);
  }
}

void RectTransformResizerBinding::UpdateVector(const Engine::Any& value) {
  const Engine::Vector3 given = VectorValue(value).value_or(Engine::Vector3());
  SetValue({given.X * _initialValue.X, given.Y * _initialValue.Y, given.Z * _initialValue.Z});
}

void RectTransformResizerBinding::UpdateAxis(const Engine::Any& value) {
  const float given = Engine::FromAny<float>(value);
  Engine::Vector3 changed = GetValue();
  if (_inputType == EInputType::XValue) changed.X = given * _initialValue.X;
  if (_inputType == EInputType::YValue) changed.Y = given * _initialValue.Y;
  if (_inputType == EInputType::ZValue) changed.Z = given * _initialValue.Z;
  SetValue(changed);
}

Engine::Vector3 RectTransformResizerBinding::GetValue() const {
  const auto flat = [](Engine::Vector2 vector) { return Engine::Vector3{vector.X, vector.Y, 0}; };
  switch (_propertyToChange) {
    case ERectTransformProperty::AnchorMin:
      return flat(_rectTransform->AnchorMin);
    case ERectTransformProperty::AnchorMax:
      return flat(_rectTransform->AnchorMax);
    case ERectTransformProperty::SizeDelta:
      return flat(_rectTransform->SizeDelta);
    case ERectTransformProperty::LocalScale:
      break;
  }
  return Owner().LocalScale();
}

void RectTransformResizerBinding::SetValue(Engine::Vector3 value) {
  switch (_propertyToChange) {
    case ERectTransformProperty::AnchorMin:
      _rectTransform->AnchorMin = {value.X, value.Y};
      break;
    case ERectTransformProperty::AnchorMax:
      _rectTransform->AnchorMax = {value.X, value.Y};
      break;
    case ERectTransformProperty::SizeDelta:
      _rectTransform->SizeDelta = {value.X, value.Y};
      break;
    case ERectTransformProperty::LocalScale:
      Owner().SetLocalScale(value);
      break;
  }
}

void ScaleBinding::SetValue(const Engine::Any& value) {
  const auto* given = value.As<Engine::Vector3>();
  const Engine::Vector3 wanted = given ? *given : Engine::Vector3{1, 1, 1};
  const Engine::Vector3 current = Owner().LocalScale();
  Owner().SetLocalScale(
      {_updateX ? wanted.X : current.X, _updateY ? wanted.Y : current.Y, _updateZ ? wanted.Z : current.Z});
}

void WidthAppendBinding::SetValue(const Engine::Any& value) {
  auto rect = Owner().Find<Engine::UiRect>();
  if (_defaultSizeDelta == Engine::Vector2()) _defaultSizeDelta = rect->SizeDelta;
  rect->SizeDelta = {_defaultSizeDelta.X + value.Get<float>(), _defaultSizeDelta.Y};
}

}  // namespace Quib
