#pragma once

#include <optional>
#include <string>

#include "source/Common/Bindings/MethodInfoData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// A bar that grows to the bound fraction and then calls an operation of the view model above. It never looks empty, and
// shrinks at once.
class CharProgressBarBindingV2 : public Binding {
 public:
  void HandleCreation() override;
  void HandleFrame() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Show(float fraction);

  float _speed = 1;  // of the whole width a second
  std::string _targetHitCommandBinding;
  Engine::Ref<Engine::UiRect> _rect;
  float _target = 0, _currValue = 0;
  bool _go = false;
  std::optional<MethodInfoData> _targetHitData;
  DESCRIBED(CharProgressBarBindingV2)
};

}  // namespace Quib
