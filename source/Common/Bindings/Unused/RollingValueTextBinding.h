#pragma once

#include <string>

#include "engine/ui/Controls.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Counts a text from 0 up to its value, within a second.
class RollingValueTextBinding : public Binding {
 public:
  float CountingTime = 0;  // of older screens; the pace is always the same
  std::string Format = "{0}";

  void HandleEnable() override;  // shows 0; it finds its value when its scene starts
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;
  void Reset();

 private:
  void ShowCurrentValue();

  Engine::Ref<Engine::Label> _text;
  float _targetValue = 0, _currentValue = 0, _elapsedCountingTime = 0;
  bool _shouldBeginCounting = false;
  bool _shouldRoundValue = false;  // cuts off what is behind the point
  DESCRIBED(RollingValueTextBinding)
};

}  // namespace Quib
