#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// On a button whose text ends with the player's id: the fifth tap copies the id.
class GetPlayerIdButton : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleDisable() override;
  void CopyIdToClipboard();

 private:
  Engine::Routine ShowCopied();
  void HideCopied();

  Engine::Ref<Engine::UiRect> _copiedIdFeedbackRect;
  Engine::Curve _moveCurve, _scaleCurve;  // over 0 to 1
  float _speed = 0.5f;                    // the part of the feedback that is played in a second
  int32_t _clickCounter = 0;
  Engine::RoutineHandle _running;
  Engine::Vector2 _initialPos;
  Engine::Vector3 _initialScale;
  DESCRIBED(GetPlayerIdButton)
};

}  // namespace Quib
