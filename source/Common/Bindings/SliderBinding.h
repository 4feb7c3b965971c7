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

// A slider's range and place, as a view model that chooses the range binds it.
struct SliderMinMaxValue {
  float Min = 0, Max = 0, SliderValue = 0;
  bool operator==(const SliderMinMaxValue&) const = default;
};

// A slider that shows a value and writes it back: a SliderMinMaxValue, or else a fraction of the slider's own range.
// Operations of the view model may hear of it, too, always by the slider's own value.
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
  Engine::Ref<Engine::Slider> _slider;                       // none: that of the object
  std::string _onChangeValue, _onPointerDown, _onPointerUp;  // operations; they may take the value
  ObjectList _activeOnPointerDownObjects, _activeOnPointerUpObjects;
  std::optional<MethodInfoData> _onChangeValueData, _onPointerDownData, _onPointerUpData;
  bool _isChangingRange = false;
  DESCRIBED(SliderBinding)
};

}  // namespace Quib
