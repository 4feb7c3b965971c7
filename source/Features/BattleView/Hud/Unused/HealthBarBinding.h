#pragma once

#include "source/Common/Bindings/Unused/FilteredRectBindings.h"

namespace Engine {
struct Graphic;
struct Label;
}  // namespace Engine

namespace Quib {

class CharacterHealthBarSetup;

// A bar whose size and colour show a share of health.
class HealthBarBinding : public RectNormalizedSizeDeltaBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<CharacterHealthBarSetup> _healthBarSetupScriptable;
  Engine::Ref<Engine::Graphic> _healthBarImage;
  Engine::Ref<Engine::Label> _textToColor;
  DESCRIBED(HealthBarBinding)
};

}  // namespace Quib
