#pragma once

#include <optional>
#include <string>
#include <vector>

#include "source/Common/Bindings/MethodInfoData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Slider;
}

namespace Quib {

// The range and the value of a slider, for a view model that sets the range itself.
struct SliderMinMaxValue {
  float Min = 0, Max = 0, SliderValue = 0;
  bool operator==(const SliderMinMaxValue&) const = default;
};

// A slider that shows a value and writes it back: a SliderMinMaxValue, or else a fraction of the slider's own range. It
// can also call functions of the view model, always with the slider's own value.
class SliderBinding : public Binding {
 public:
  void HandleCreation() override;
  void HandleSceneStart() override;
  void SetValue(const Engine::Any& value) override;

 private:
  using ObjectList = std::vector<Engine::Ref<Engine::SceneObject>>;
  void HandleSliderMoved(float value);
  void HandlePointerDown();
  void HandlePointerUp();
  void WriteBack() const;
  static void SetActive(const ObjectList& objects, bool isActive);

  bool _isSliderMinMaxValue = false;
  Engine::Ref<Engine::Slider> _slider;                       // null: the one on its object
  std::string _onChangeValue, _onPointerDown, _onPointerUp;  // operations; they may take the value
  ObjectList _activeOnPointerDownObjects, _activeOnPointerUpObjects;
  std::optional<MethodInfoData> _onChangeValueData, _onPointerDownData, _onPointerUpData;
  bool _isChangingRange = false;
  DESCRIBED(SliderBinding)
};

}  // namespace Quib
