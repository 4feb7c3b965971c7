#include "source/Common/Bindings/SliderBinding.h"

#include <algorithm>

#include "source/Common/Components/CustomUiSlider.h"

namespace Quib {

DESCRIBE(SliderBinding, Binding, _isSliderMinMaxValue, _slider, _onChangeValue, _onPointerDown, _onPointerUp,
         _activeOnPointerDownObjects, _activeOnPointerUpObjects);

void SliderBinding::HandleCreation() {
  if (!_slider) _slider = Owner().Find<Engine::Slider>();
  if (_slider) _slider->Changed.Add(Engine::Bind<&SliderBinding::HandleSliderMoved>(this));
}

void SliderBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  _onChangeValueData = MethodInfoData::FindMethodInViewModel<float>(_viewModel(), _onChangeValue);
  auto slider = _slider.As<CustomUiSlider>();
  if (slider && !_activeOnPointerDownObjects.empty()) {
    _onPointerDownData = MethodInfoData::FindMethodInViewModel<float>(_viewModel(), _onPointerDown);
    slider->PointerDownEvent.Add(Engine::Bind<&SliderBinding::HandlePointerDown>(this));
  }
  if (slider && !_activeOnPointerUpObjects.empty()) {
    _onPointerUpData = MethodInfoData::FindMethodInViewModel<float>(_viewModel(), _onPointerUp);
    slider->PointerUpEvent.Add(Engine::Bind<&SliderBinding::HandlePointerUp>(this));
  }
}

void SliderBinding::SetValue(const Engine::Any& value) {
  if (!_slider) return;
  if (const auto* given = value.As<SliderMinMaxValue>()) {
    const SliderMinMaxValue wanted = *given;
    {
      _isChangingRange = true;  // the old value's position in the new range isn't the player's choice
      Engine::Finally end(Engine::Bind(this, [this] { _isChangingRange = false; }));
      _slider->SetMin(wanted.Min);
      _slider->SetMax(wanted.Max);
    }
    _slider->SetValue(wanted.SliderValue);
  } else if (const auto* fraction = value.As<float>()) {
    // If the slider itself has just written this value, rounding must not move it.
    if (*fraction != _slider->Normalized()) _slider->SetNormalized(std::clamp(*fraction, 0.0f, 1.0f));
  }
}

void SliderBinding::HandleSliderMoved(float value) {
  if (_isChangingRange) return;
  WriteBack();
  if (_onChangeValueData) _onChangeValueData->Invoke(value);
}

void SliderBinding::WriteBack() const {
  if (!_viewModel()) return;
  IPropertyBinding* bound = _bindingInfo->PropertyBinding;
  if (auto* range = dynamic_cast<PropertyBinding<SliderMinMaxValue>*>(bound); range && _isSliderMinMaxValue) {
    *range = SliderMinMaxValue{range->Value().Min, range->Value().Max, _slider->Value()};
  } else if (auto* fraction = dynamic_cast<PropertyBinding<float>*>(bound); fraction && !_isSliderMinMaxValue) {
    *fraction = _slider->Normalized();
  }
}

void SliderBinding::HandlePointerDown() {
  SetActive(_activeOnPointerUpObjects, false);
  SetActive(_activeOnPointerDownObjects, true);
  if (_onPointerDownData) _onPointerDownData->Invoke(_slider->Value());
}

void SliderBinding::HandlePointerUp() {
  SetActive(_activeOnPointerDownObjects, false);
  SetActive(_activeOnPointerUpObjects, true);
  if (_onPointerUpData) _onPointerUpData->Invoke(_slider->Value());
}

void SliderBinding::SetActive(const ObjectList& objects, bool isActive) {
  for (const auto& object : objects) {
    if (object) object->SetActive(isActive);
  }
}

}  // namespace Quib
