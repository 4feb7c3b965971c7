#include "source/Features/BattleView/Hud/Unused/HealthBarBinding.h"

#include "engine/ui/Graphic.h"
#include "source/Features/BattleView/Hud/CharacterHealthBarSetup.h"

namespace Quib {

DESCRIBE(HealthBarBinding, RectNormalizedSizeDeltaBinding, _healthBarSetupScriptable, _healthBarImage, _textToColor);

void HealthBarBinding::SetValue(const Engine::Any& value) {
  RectNormalizedSizeDeltaBinding::SetValue(value);
  const auto* health = value.As<float>();
  if (!health || !_healthBarSetupScriptable || !_healthBarImage) return;
  _healthBarImage->Color = _healthBarSetupScriptable->HealthGradient.At(*health);
  if (_textToColor) _textToColor->Color = _healthBarImage->Color;
}

}  // namespace Quib
